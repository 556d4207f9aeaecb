import type { Portal } from '../portal'

const periods = new Map([['1d', 'last day'], ['1w', 'last week'], ['31d', 'last month'], ['365d', 'last year'], ['all', 'all time']])

/** A day's ups and downs, the same for the same seed. */
const curve = (seed: number, waves: number, height: number) => Array.from({ length: 185 }, (_, step) => {
  const load = 0.55 + 0.3 * Math.sin(seed + step / 184 * waves * 2 * Math.PI) + 0.12 * Math.sin(seed * step * step)
  return `${60 + step * 5},${Math.round(220 - height * load)}`
}).join(' ')

export function bandwidthGraphs({ site, sample }: Portal): void {
  site.get('/image_proxy.php', (context) => {
    const { port = '', graph_start = '', sessionid = '' } = context.req.query()
    if (!sample.sessions.has(sessionid)) return context.text('Please log in.', 403)
    if (!/^\d+$/.test(port) || !periods.has(graph_start)) return context.text('There is no such graph.', 404)
    const waves = 1 + 3 * [...periods.keys()].indexOf(graph_start)
    const grid = [0, 1, 2, 3].map((line) => `<path d="M60 ${220 - line * 60}H980" stroke="#d9dfe8"/><text x="52" y="${224 - line * 60}" text-anchor="end">${line * 100}</text>`)
    return context.body(`<svg xmlns="http://www.w3.org/2000/svg" width="1000" height="240" viewBox="0 0 1000 240" font-family="sans-serif" font-size="13">
<rect width="1000" height="240" fill="#fff"/>${grid.join('')}
<text x="60" y="24">Port ${port}, ${periods.get(graph_start)}, in Mbit/s: <tspan fill="#267a58">in</tspan> and <tspan fill="#2f62ba">out</tspan></text>
<polygon points="60,220 ${curve(Number(port) + waves, waves, 80)} 980,220" fill="#267a58" opacity=".5"/>
<polyline points="${curve(Number(port) * 2 + waves, waves, 170)}" fill="none" stroke="#2f62ba" stroke-width="1.5"/>
</svg>`, 200, { 'Content-Type': 'image/svg+xml' })
  })
}

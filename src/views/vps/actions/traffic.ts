export type Metric = 'bits' | 'bytes'

type Figure = number | string | null

/** A label of the x axis and its value. */
type Point = [label: string | number, value: Figure]

interface Directions<Value = Figure> {
  in?: Value
  out?: Value
}

/** What the portal measured. Totals are in bytes and rates in bytes per second; the series are in the metric asked for. */
export interface TrafficReport {
  data?: { name: string; data: Point[] }[]
  history?: { hour?: { data: Point[] }; day?: { data: Point[] } }
  totals?: { day?: Directions; month?: Directions; year?: Directions; all?: Directions }
  usage?: { current?: Directions; average?: Directions<{ value?: Figure }>; peak?: Directions }
}

const prefixes = [['G', 1024 ** 3], ['M', 1024 ** 2], ['K', 1024]] as const

/** An amount of bytes in the chosen metric. Its size in bytes decides on the prefix, in bits too. */
export function formatData(bytes: number, metric: Metric, perSecond = false): string {
  const [prefix, size] = prefixes.find(([, limit]) => bytes > limit) ?? ['', 1]
  const [multiplier, unit] = metric === 'bytes' ? [1, 'Bytes'] : [8, 'Bits']
  return `${((bytes / size) * multiplier).toFixed(2)} ${prefix}${unit}${perSecond ? '/s' : ''}`
}

function row(label: string, { in: incoming, out: outgoing }: Directions = {}) {
  return { label, in: Number(incoming ?? 0), out: Number(outgoing ?? 0) }
}

/** The rows of both tables, each with the key of its label. */
export function trafficRows({ totals = {}, usage = {} }: TrafficReport) {
  const { average = {} } = usage
  return {
    history: [row('today', totals.day), row('thisMonth', totals.month), row('thisYear', totals.year), row('all', totals.all)],
    usage: [
      row('current', usage.current),
      row('average', { in: average.in?.value, out: average.out?.value }),
      row('peak', usage.peak),
    ],
  }
}

const labelsOf = (points: Point[] = []) => points.map(([label]) => String(label))
const valuesOf = (points: Point[] = []) => points.map(([, value]) => Number(value ?? 0))

/** The three charts, each with the key of its title. The series of a history has no name but that title. */
export function trafficCharts({ data = [], history = {} }: TrafficReport) {
  const todayColors = ['rgba(54,162,235,1)', 'rgba(255,206,86,1)']
  const past = (title: string, color: string, points?: Point[]) =>
    ({ title, labels: labelsOf(points), series: [{ name: null, color, values: valuesOf(points) }] })
  return [
    {
      title: 'todayUsage',
      labels: labelsOf(data[0]?.data),
      series: todayColors.flatMap((color, index) => {
        const line = data[index]
        return line ? [{ name: line.name, color, values: valuesOf(line.data) }] : []
      }),
    },
    past('hourlyUsage', 'rgba(75,192,192,1)', history.hour?.data),
    past('dailyUsage', 'rgba(153,102,255,1)', history.day?.data),
  ]
}

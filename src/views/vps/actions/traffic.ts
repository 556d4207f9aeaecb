import { Field, fieldsOf, listOf, type Shaped } from '@/helpers/portal/fieldsOf'

export type Metric = 'bits' | 'bytes'

/** A pair: a label of the x axis and its value. */
const point = new Field((pair) => (Array.isArray(pair) ? { label: fieldsOf('', pair[0]), value: fieldsOf(0, pair[1]) } : undefined), () => ({ label: '', value: 0 }))
const line = { name: '', data: listOf(point) }
const directions = { in: 0, out: 0 }

/** What the portal measured. Totals are in bytes and rates in bytes per second; the series are in the metric asked for. */
export const trafficReport = {
  data: listOf(line),
  history: { hour: line, day: line },
  totals: { day: directions, month: directions, year: directions, all: directions },
  usage: { current: directions, average: { in: { value: 0 }, out: { value: 0 } }, peak: directions },
}

type TrafficReport = Shaped<typeof trafficReport>
type Point = Shaped<typeof point>

const prefixes = [['G', 1024 ** 3], ['M', 1024 ** 2], ['K', 1024]] as const

/** An amount of bytes in the chosen metric. Its size in bytes decides on the prefix, in bits too. */
export function formatData(bytes: number, metric: Metric, perSecond = false): string {
  const [prefix, size] = prefixes.find(([, limit]) => bytes > limit) ?? ['', 1]
  const [multiplier, unit] = metric === 'bytes' ? [1, 'Bytes'] : [8, 'Bits']
  return `${((bytes / size) * multiplier).toFixed(2)} ${prefix}${unit}${perSecond ? '/s' : ''}`
}

const row = (label: string, figures: typeof directions) => ({ ...figures, label })

/** The rows of both tables, each with the key of its label. */
export function trafficRows({ totals, usage }: TrafficReport) {
  return {
    history: [row('today', totals.day), row('thisMonth', totals.month), row('thisYear', totals.year), row('all', totals.all)],
    usage: [
      row('current', usage.current),
      row('average', { in: usage.average.in.value, out: usage.average.out.value }),
      row('peak', usage.peak),
    ],
  }
}

const labelsOf = (points: Point[] = []) => points.map(({ label }) => label)
const valuesOf = (points: Point[]) => points.map(({ value }) => value)

/** The three charts, each with the key of its title. The series of a history has no name but that title. */
export function trafficCharts({ data, history }: TrafficReport) {
  const todayColors = ['rgba(54,162,235,1)', 'rgba(255,206,86,1)']
  const past = (title: string, color: string, points: Point[]) =>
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
    past('hourlyUsage', 'rgba(75,192,192,1)', history.hour.data),
    past('dailyUsage', 'rgba(153,102,255,1)', history.day.data),
  ]
}

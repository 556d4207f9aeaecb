import { unreadable } from '@/helpers/portal/failure'
import { mapOf, optional, reader } from '@/helpers/portal/fieldsOf'

export interface Lines {
  labels: string[]
  series: { name: string; color: string; background?: string; values: (number | null)[] }[]
}

const figures = mapOf(optional(0))
const colors = ['255, 99, 132', '54, 162, 235', '255, 206, 86', '75, 192, 192', '153, 102, 255', '255, 159, 64']
const colorAt = (position: number, opacity = 1) => `rgba(${colors[position % colors.length]}, ${opacity})`

/** A line for each status. The labels are those of "default", and the others follow them by position. */
export function salesLines(answer: unknown): Lines {
  const byStatus = reader(mapOf(figures))(answer)
  const { default: points = {} } = byStatus
  if (!byStatus.default && Object.keys(byStatus).length > 0) throw unreadable()
  return {
    labels: Object.keys(points),
    series: Object.entries(byStatus).map(([name, points], position) => ({ name, color: colorAt(position), values: Object.values(points) })),
  }
}

export function trafficLines(answer: unknown): Lines {
  const visits = reader(figures)(answer)
  return {
    labels: Object.keys(visits),
    series: [{ name: 'Website Traffic', color: colorAt(0), background: colorAt(0, 0.2), values: Object.values(visits) }],
  }
}

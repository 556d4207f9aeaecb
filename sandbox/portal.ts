import type { Hono } from 'hono'
import type { Sample } from './sample'

export interface Portal {
  /** Answers under /apiv2, for customers with a session only. */
  api: Hono
  /** The portal's other pages. */
  site: Hono
  sample: Sample
}

import type { ATT } from '../../config/ATT'
import type { Events } from '../../core/events'
import type { RedPointId } from './RedPointId'

/**
 * A red dot, which marks a button with something to do. Its feature decides when it is lit. The other fields say which
 * changes make the answer be checked again; that also happens when its system opens or closes, and at midnight.
 */
export interface RedDot {
  /** Whether there is something to do. Dots that exist once per activity get the activity's id. */
  isDue(activity?: string): boolean
  /** The system without which the dot is never lit. */
  readonly system?: string
  /** Events after which the dot is checked. */
  readonly events?: readonly (keyof Events)[]
  /** Attributes after whose change the dot is checked. */
  readonly attributes?: readonly ATT[]
  /** Set if all kinds of coins matter. Many changes in a row are checked together. */
  readonly money?: true
  /** The ids of the items that matter. */
  readonly items?: () => Iterable<string | number>
  /** The activities to check, for dots that exist once per activity. */
  readonly activities?: readonly string[]
  /** A hint about improvements that is shown while the dot is lit (a row of `TiShengCfg`). */
  readonly hint?: string
  /** Set if only the hint is shown, and no dot on a button. */
  readonly isHintOnly?: true
  /** Further hints, each with a condition of its own in addition to the dot's. */
  readonly hints?: Readonly<Record<string, () => boolean>>
  /** Set if everything in the bag matters. It is checked a moment after a change, together with further ones. */
  readonly bag?: true
}

declare module '../../core/feature' {
  interface Feature {
    /** The red dots of the feature, by their names in `RedPointId`. */
    redDots?: { readonly [K in keyof typeof RedPointId]?: RedDot }
  }
}

// Systems that sell or promise something. Once the player has used all of it, their button disappears for good.
import { features } from '../../core/features'

declare module '../../core/feature' {
  interface Feature {
    /** Such systems, and whether the player can still use something of them. */
    offers?: Record<string, () => boolean>
  }
}

/** Whether a system has something left for the player. Systems that aren't offers always have. */
export const hasMore = (system: string): boolean =>
  features.parts('offers').every(offers => offers[system]?.() ?? true)

/** Whether the player has used all parts of an offer; false while its parts aren't known. */
export const areUsedUp = <T>(all: readonly T[], isUsed: (part: T) => boolean): boolean =>
  all.length > 0 && all.every(isUsed)

// Systems that sell or promise something. When nothing of it is left for the player, their button goes, and stays away.
import { features } from '../../core/features'

declare module '../../core/feature' {
  interface Feature {
    /** Such systems, and whether anything of theirs is left for the player. */
    offers?: Record<string, () => boolean>
  }
}

/** What is no offer always has more. */
export const hasMore = (system: string): boolean =>
  features.parts('offers').every(offers => offers[system]?.() ?? true)

/** All that there is of an offer was had. Without any nobody knows. */
export const areGone = <T>(all: readonly T[], isHad: (one: T) => boolean): boolean =>
  all.length > 0 && all.every(isHad)

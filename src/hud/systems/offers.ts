// Systems that sell or promise something. When nothing of it is left for the player, their button goes, and stays away.
import { features } from '../../core/features'
import { SysOpenManager } from './SysOpenManager'

/** Seconds between two looks: whatever has taken the last of it, nobody has to tell. */
export const LOOK = 1

/** All that there is of an offer was had. Without any nobody knows. */
export const areGone = <T>(all: readonly T[], isHad: (one: T) => boolean): boolean =>
  all.length > 0 && all.every(isHad)

export function closeOffers(): void {
  for (const offers of features.parts('offers'))
    for (const [system, hasMore] of Object.entries(offers))
      if (SysOpenManager.getOpenByDataId(system)?.isOpen && !hasMore())
        SysOpenManager.instance.sysClose(system)
}

// All things that have a picture, by group.
import { gear } from './gear'
import { minerals, papers, remedies, riches } from './goods'
import { keepsakes } from './keepsakes'
import { suits } from './suits'
import type { Thing } from './thing'

export const things: Record<string, readonly Thing[]> = {
  gear,
  riches,
  minerals,
  remedies,
  papers,
  keepsakes,
  suits,
}

/** Windows show these large: what the first payment brings, and the old blades. */
export const prizes: readonly string[] = [
  ...['broadsword_5b', 'orb-wand_5b', 'katana_5b', 'chest-armor_5b', 'cape_5b', 'robe_5b', 'necklace_5b'],
  ...['two-handed-sword', 'relic-blade', 'stiletto', 'broadsword'],
  ...['bloody-sword', 'curvy-knife', 'flaming-trident', 'rune-sword', 'winged-sword', 'sword-altar'],
]

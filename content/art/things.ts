// All things that have a picture, by group.
import { buttons } from './buttons'
import { cards } from './cards'
import { gear } from './gear'
import { minerals, papers, remedies, riches } from './goods'
import { keepsakes } from './keepsakes'
import { magic } from './skills'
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
  magic,
  buttons,
  cards,
}

/** Windows show these large: what the first payment brings, the old blades, and the frames of cards. */
export const prizes: readonly string[] = [
  ...['broadsword_6b', 'orb-wand_6b', 'katana_6b', 'chest-armor_6b', 'cape_6b', 'robe_6b', 'necklace_6b'],
  ...['two-handed-sword', 'relic-blade', 'stiletto', 'broadsword'],
  ...['bloody-sword', 'curvy-knife', 'flaming-trident', 'rune-sword', 'winged-sword', 'sword-altar'],
  ...cards.map(({ name }) => name),
]

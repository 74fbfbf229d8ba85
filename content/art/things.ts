// All things that have an icon, by group.
import { gearTier } from '../../src/items/things/suited'
import { HIGHEST_LEVEL } from '../progression'
import { systems } from '../systems'
import { buttons } from './buttons'
import { cards } from './cards'
import { gear } from './gear'
import { minerals, papers, remedies, riches } from './goods'
import { keepsakes } from './keepsakes'
import { magic } from './skills'
import { suits } from './suits'
import type { Thing } from './thing'

export const things: Record<string, readonly Thing[]> = {
  // ordinary gear, and special sets of it
  gear,
  suits,
  riches,
  minerals,
  remedies,
  papers,
  // things that give a pet, a dress, wings or a treasure
  keepsakes,
  // skills
  magic,
  buttons,
  cards,
}

/** The gear that comes with the first payment. Players get it in the tier of their level, so all of these are drawn. */
const firstPaymentGear = ['broadsword', 'orb-wand', 'katana', 'chest-armor', 'cape', 'robe', 'necklace']
const lowestTier = gearTier(systems.so_firstrecharge_new.opens)
const tiers = Array.from({ length: gearTier(HIGHEST_LEVEL) - lowestTier + 1 }, (_, i) => lowestTier + i)

/** Icons that windows also show large: the gear of the first payment, famous weapons, and the frames of cards. */
export const prizes: readonly string[] = [
  ...firstPaymentGear.flatMap(name => tiers.map(tier => `${name}_${tier}b`)),
  // the old divine and demonic weapons (神兵, 魔兵)
  'two-handed-sword',
  'relic-blade',
  'stiletto',
  'broadsword',
  'bloody-sword',
  'curvy-knife',
  'flaming-trident',
  'rune-sword',
  // with two of those above, the four swords that are sold one after the other (霸服计划)
  'winged-sword',
  'sword-altar',
  ...cards.map(({ name }) => name),
]

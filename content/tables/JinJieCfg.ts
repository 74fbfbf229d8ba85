// The advancement of equipment (装备进阶): two fine pieces become one that is as good as a boss's. At the usual pace, a
// player finds enough material for most of his ten pieces during a tier.
import { EVERY_JOB } from '../../src/config/enums'
import type { AdvanceRow } from '../../src/forging/advance/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { placesOf } from '../../src/items/things/pairs'
import { partOfTier } from '../forging/furnace'
import { gearSets, pieceOf } from '../items/sets'
import { materialOf } from '../materials'
import { HIGHEST_LEVEL, MATERIAL_PER_HOUR, minutesFrom } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'
import equipment from './EquipCfg'

const { zodiac } = gearSets
/** Levels of a tier of equipment. */
const TIER = 10
/** The chance of success. */
const SUCCESS = 0.8
/** The price in coins: a fortieth of what a player earns in a tier. */
const priceAt = (level: number): number => partOfTier(level, 40)
/** The names of the slots. */
const names = ['武器', '衣服', '头盔', '项链', '左护腕', '右护腕', '左戒指', '右戒指', '腰带', '鞋子']

const equipmentIds = new Map(equipment.entries)
/** How many attempts for each slot a player can pay for with the material of a tier. */
const ATTEMPTS = 1.5
/** The pieces of material for an advancement at a level. */
function materialsFor(level: number): number {
  const hours = minutesFrom(level, Math.min(level + TIER, HIGHEST_LEVEL)) / 60
  return Math.max(1, Math.round((hours * MATERIAL_PER_HOUR) / (names.length * ATTEMPTS)))
}

export default rows(
  'JinJieCfg',
  {
    key: ['place', 'taregtEquip'],
    references: {
      taregtEquip: 'EquipCfg',
      needEquips: { to: 'EquipCfg', ids: text => [text.split(',')[0] ?? ''] },
      needItems: { to: 'ItemCfg', ids: text => [text.split(',')[0] ?? ''] },
    },
  },
  [
    ...equipment.entries.flatMap(advanceGear),
    // three pieces of a zodiac sign become one of the next tier, so the list begins with the second tier
    ...zodiac.tiers.slice(1).flatMap(({ from }, tier) =>
      zodiac.pieces.map(
        ([name], place): AdvanceRow => ({
          weidu: zodiac.container,
          place,
          tabName: name,
          taregtEquip: pieceOf(zodiac, tier + 2, place),
          success: SUCCESS,
          index: -from,
          conditions: ['openlv'],
          params: [[from]],
          needEquips: `${pieceOf(zodiac, tier + 1, place)},3`,
          needItems: `${materialOf('so_zbjinjie')},${materialsFor(from)}`,
          money: priceAt(from),
        }),
      ),
    ),
  ],
)

function advanceGear([id, piece]: (typeof equipment.entries)[number]): AdvanceRow[] {
  const { needLv = 1, needJob = EVERY_JOB } = piece
  const better = id.replace('EF', 'EB')
  if (!id.startsWith('EF') || !equipmentIds.has(better)) return []
  // when the page of advancements opens, players can already wear the next tier
  if (needLv + TIER <= systems.so_zbjinjie.opens) return []
  return placesOf(piece).map((place): AdvanceRow => {
    const isForAll = needJob === EVERY_JOB
    return {
      weidu: ItemIndex.equip,
      place,
      tabName: names[place] ?? '',
      taregtEquip: better,
      success: SUCCESS,
      // the highest level first
      index: -needLv,
      conditions: ['openlv', 'closelv', ...(isForAll ? [] : ['job'])],
      params: [[needLv], [needLv + 2 * TIER - 1], ...(isForAll ? [] : [[needJob]])],
      needEquips: `${id},2`,
      needItems: `${materialOf('so_zbjinjie')},${materialsFor(needLv)}`,
      money: priceAt(needLv),
    }
  })
}

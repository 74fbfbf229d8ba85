// The gems (宝石): what each gives, and what turns it into one of the next level.
import type { EquipGemRow } from '../../src/forging/gems/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { attributesOfGem, gemId, gemKinds, gemLevels, RAINBOW } from '../forging/gems'
import { materialOf } from '../materials'
import { step } from '../progression'
import { rows } from '../rows'

const HIGHEST_GEM = gemLevels.length
/** How many gems a player raises to a level himself. He finds the others. */
const RAISED = 15

/** The price of raising a gem: a second one of the same kind and level, some material and coins. */
function priceOf(type: number, gemLv: number): Pick<EquipGemRow, 'needItem' | 'count' | 'needMoney'> {
  if (gemLv === HIGHEST_GEM) return { needItem: [], count: [], needMoney: 0 }
  const { material, coins } = step('so_baoshi', gemLv + 1, HIGHEST_GEM)
  return {
    needItem: [gemId(type, gemLv), materialOf('so_baoshi')],
    count: ['1', String(Math.ceil(material / RAISED))],
    needMoney: Math.round(coins / RAISED / 10) * 10,
  }
}

export default rows(
  'EquipGemCfg',
  { key: ['gemId'], references: { gemId: 'ItemCfg', needItem: 'ItemCfg' } },
  gemKinds.flatMap(kind =>
    gemLevels.map((_, i): EquipGemRow => {
      const { type } = kind
      const given = attributesOfGem(kind, i + 1).flatMap(({ ids, value }) =>
        ids.map(id => [id, value] as const),
      )
      return {
        gemId: gemId(type, i + 1),
        weiDu: ItemIndex.equip,
        gemType: type,
        gemLv: i + 1,
        // the fourth hole is only for rainbow gems
        gemPlace: type === RAINBOW ? ['3'] : ['0', '1', '2'],
        ...priceOf(type, i + 1),
        magics: given.map(([id]) => id),
        magicsPars: given.map(([, value]) => value),
      }
    }),
  ),
)

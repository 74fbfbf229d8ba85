// What each slot of equipment gives at each level of dominion (主宰), and what the next level costs.
import { ItemIndex } from '../../src/items/things/ItemConst'
import { attributesOfSlot, bonusOf, highestLevel, priceOf, slotsOf } from '../forging/slots'
import { materialOf } from '../materials'
import { rows } from '../rows'

const ID = 'so_zhuzai'
const TOP = highestLevel(ID)

export default rows(
  'EquipShenZhuangCfg',
  { key: ['weiDu', 'part', 'id'], references: { cumId: 'ItemCfg' } },
  slotsOf(ID).flatMap(part =>
    Array.from({ length: TOP + 1 }, (_, id) => {
      const [magicIds, magicPars1] = attributesOfSlot(ID, part, id)
      return {
        weiDu: ItemIndex.equip,
        part,
        id,
        magicIds,
        magicPars1,
        ...bonusOf(ID, id),
        ...(id < TOP && { cumId: [materialOf(ID)], cumCount: [priceOf(ID, id + 1).pieces] }),
      }
    }),
  ),
)

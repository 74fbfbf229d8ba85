import { giftsOf, priceOf, shareOf, slotsOf, topOf } from '../forging/slots'
import { materialOf } from '../materials'
import { rows } from '../rows'

const ID = 'so_zhuzai'
const WORN = 2
const TOP = topOf(ID)

export default rows(
  'EquipShenZhuangCfg',
  { key: ['weiDu', 'part', 'id'], references: { cumId: 'ItemCfg' } },
  slotsOf(ID).flatMap(part =>
    Array.from({ length: TOP + 1 }, (_, id) => {
      const [magicIds, magicPars1] = giftsOf(ID, part, id)
      return {
        weiDu: WORN,
        part,
        id,
        magicIds,
        magicPars1,
        ...shareOf(ID, id),
        ...(id < TOP && { cumId: [materialOf(ID)], cumCount: [priceOf(ID, id + 1).pieces] }),
      }
    }),
  ),
)

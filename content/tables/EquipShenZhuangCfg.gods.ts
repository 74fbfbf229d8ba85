// What the gear of gods and demons gives at each level of dominion (神铸主宰), and what the next level costs.
import { GODS, levelsOf } from '../forging/divineSlots'
import { bonusOf } from '../forging/slots'
import { materialOf } from '../materials'
import { rows } from '../rows'

export default rows(
  'EquipShenZhuangCfg',
  { key: ['weiDu', 'part', 'id'], references: { cumId: 'ItemCfg' } },
  levelsOf('so_shenmozhuzai').map(({ part, id, magic, magicPars, next }) => ({
    weiDu: GODS,
    part,
    id,
    magicIds: magic,
    magicPars1: magicPars,
    ...bonusOf('so_shenmozhuzai', id),
    ...(next && { cumId: [materialOf('so_shenmozhuzai')], cumCount: [next.pieces] }),
  })),
)

import { GODS, levelsOf } from '../forging/divineSlots'
import { shareOf } from '../forging/slots'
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
    ...shareOf('so_shenmozhuzai', id),
    ...(next && { cumId: [materialOf('so_shenmozhuzai')], cumCount: [next.pieces] }),
  })),
)

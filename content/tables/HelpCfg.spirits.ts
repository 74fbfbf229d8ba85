// Where players find spirits (器灵) and their dust.
import { DUST, YOUNG } from '../../src/cultivation/spirits/groups'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { rows } from '../rows'
import { systems } from '../systems'
import { atBoss, groundsWhereBossDrops } from '../world/helps'
import { help } from './HelpCfg'

export default rows('HelpCfg', { references: { showId: ['ItemCfg', 'EquipCfg'] } }, [
  help(DUST, {
    minLv: systems.so_qiling.opens,
    desc: '精英与首领身上藏有器灵，通天塔中亦可得；多余的器灵可化为灵尘。',
    getWay1: [
      ['回收器灵', '前往'],
      ['open', PANEL_ID.QiLingRecyclePanel],
    ],
    getWay2: [
      ['攀登通天塔', '前往'],
      ['open', PANEL_ID.TongTianTaPanel],
    ],
  }),
  help(YOUNG, {
    minLv: systems.so_qiling.opens,
    ...atBoss(groundsWhereBossDrops(YOUNG)[0]),
    desc: '精英与首领身上偶有幼生帝灵，首领身上更多。帝灵升到五级、十级、十五级后，须以它方能再升。',
  }),
])

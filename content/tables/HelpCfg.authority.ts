// Where players find the regalia of divine authority (神权).
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { pieces } from '../cultivation/authority'
import { rows } from '../rows'
import { systems } from '../systems'

export default rows(
  'HelpCfg',
  { references: { showId: 'EquipCfg' } },
  pieces.map(({ id }) => ({
    id,
    showId: id,
    minLv: systems.so_shenquan.opens,
    maxLv: 999,
    desc: '击败首领，常能得到所缺的那件神权之器。',
    getWay1: [
      ['挑战首领', '前往'],
      ['open', PANEL_ID.JzBossPanel],
    ],
  })),
)

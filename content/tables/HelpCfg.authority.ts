// Where players find the regalia of divine authority (神权).
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { pieces } from '../cultivation/authority'
import { rows } from '../rows'
import { systems } from '../systems'
import { help } from './HelpCfg'

export default rows(
  'HelpCfg',
  { references: { showId: 'EquipCfg' } },
  pieces.map(({ id }) =>
    help(id, {
      minLv: systems.so_shenquan.opens,
      desc: '击败首领，常能得到所缺的那件神权之器。',
      getWay1: [
        ['挑战首领', '前往'],
        ['open', PANEL_ID.JzBossPanel],
      ],
    }),
  ),
)

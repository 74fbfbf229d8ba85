import { Action, Trigger } from '../../src/tasks/guide/tables'
import { canForge } from '../openings'
import { rows } from '../rows'
import { systems } from '../systems'

const { opens } = systems.so_qianghua

export default rows('GuideCfg', [
  {
    id: 'strengthen',
    minLv: opens,
    maxLv: opens + 10,
    trigger: [[Trigger.open_dlg, 'DuanzaoPanelUI']],
    checkGroup: canForge,
    doThing: [[Action.showArrow, 'strengthen']],
  },
])

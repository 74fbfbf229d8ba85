import { Action, Condition, Trigger } from '../../src/tasks/guide/tables'
import { rows } from '../rows'
import { systems } from '../systems'

const { opens } = systems.so_qianghua

export default rows('GuideCfg', [
  {
    ...{ id: 'strengthen', minLv: opens, maxLv: opens + 10, trigger: [[Trigger.open_dlg, 'DuanzaoPanelUI']] },
    checkGroup: [[[Condition.isNew, 'strengthen']]],
    doThing: [[Action.showArrow, 'strengthen']],
  },
])

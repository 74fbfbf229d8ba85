// The secret realm (太古秘境) as a system, open while it runs. The moonlit island needs none, since it is open all day.
import { OpenType } from '../../src/hud/systems/openRules'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { realm } from '../bosses/secretRealms'
import { rows } from '../rows'

export default rows('SysOpenCfg', [
  {
    id: realm.id,
    name: '秘境',
    activityId: realm.id,
    openType: OpenType.LEVEL,
    openPars: [realm.opens],
    cmd: ['show', PANEL_ID.CangYueDaoPanel, 'tab1=2'],
    // it is announced, but has no button, since its page leads there
    type: 2,
    aid: 0,
    rowId: 1,
    mAid: 2,
    mRowId: 1,
  },
])

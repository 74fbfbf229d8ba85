import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { realm } from '../bosses/secretRealms'
import { rows } from '../rows'

// The island is there all day: one finds it in its window.
export default rows('SysOpenCfg', [
  {
    id: realm.id,
    name: '秘境',
    activityId: realm.id,
    openType: 0,
    openPars: [realm.opens],
    cmd: ['show', PANEL_ID.CangYueDaoPanel, 'tab1=2'],
    // players are called to it; the way there is its page
    type: 2,
    aid: 0,
    rowId: 1,
    mAid: 2,
    mRowId: 1,
  },
])

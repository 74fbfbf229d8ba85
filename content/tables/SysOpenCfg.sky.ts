// The sky tower (通天塔) as a system with a button.
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { rows } from '../rows'
import { fromLevel } from '../systems'

export default rows('SysOpenCfg', [
  {
    ...fromLevel('so_tongtianta'),
    name: '通天塔',
    cmd: ['show', PANEL_ID.TongTianTaPanel],
    btnId: 'tongtianta',
    mBtnId: 'tongtianta',
    aid: 0,
    rowId: 1,
    colId: 19,
    mAid: 2,
    mRowId: 1,
    sortIndex: 119,
  },
])

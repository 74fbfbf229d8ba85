// The cross-server dungeons (跨服副本) as a system, with a button while they are open.
import { OpenType } from '../../src/hud/systems/openRules'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { gathering } from '../bosses/dungeons'
import { rows } from '../rows'

const { id, opens } = gathering

export default rows('SysOpenCfg', [
  {
    id,
    name: '副本',
    activityId: id,
    openType: OpenType.LEVEL,
    openPars: [opens],
    cmd: ['show', PANEL_ID.KuafuDungeonPanel],
    btnId: 'kuafufuben',
    mBtnId: 'kuafufuben',
    aid: 0,
    rowId: 1,
    colId: 32,
    mAid: 2,
    mRowId: 1,
    sortIndex: 192,
  },
])

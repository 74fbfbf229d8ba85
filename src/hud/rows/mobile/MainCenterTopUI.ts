import { SYS_AREA_M } from '../../../config/enums'
import { CmdUtils } from '../../../core/CmdUtils'
import type { SysOpenRow } from '../../tables'
import { ActivityButtons } from '../ActivityButtons'
import { TopRows } from '../TopRows'

/** The bosses of the guild call all members at once. */
const CALLING = ['so_familyboss1', 'so_familyboss2']

/** The phone's three rows of activities. */
export default class MainCenterTop2 extends TopRows {
  readonly boxes = [this.child('box0'), this.child('box1'), this.child('box2')]
  readonly btn_show = this.button('btn_show', () => this.showOrHideBtn(!this.isShow))
  readonly iconShow = this.sprite('btn_show/icon')
  protected override readonly rows = new ActivityButtons(this.node, ({ mAid, mRowId = 0 }) =>
    mAid === SYS_AREA_M.CENTER_TOP ? this.boxes[mRowId - 1] : undefined,
  )

  protected override announce(row: SysOpenRow): void {
    if (CALLING.includes(row.id)) CmdUtils.doCmd(row.cmd)
    super.announce(row)
  }
  protected override showArrow(isUnfolded: boolean): void {
    this.iconShow.frame = isUnfolded ? 'main_map_right' : 'main_map_left'
  }
}

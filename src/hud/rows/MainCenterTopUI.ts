import { TipsComp } from '../../ui/tips/TipsComp'
import { SysOpenManager } from '../systems/SysOpenManager'
import { DesktopArea } from '../systems/systemButtons'
import type { SysOpenRow } from '../tables'
import { ActivityButtons } from './ActivityButtons'
import { BOSS, LONG, openBosses, TopRows } from './TopRows'

/** The `rowId` of systems whose buttons the desktop doesn't show at the top. No system has one of these now. */
const HIDDEN_ROWS = [0, 3]
/** The most buttons of the usual size that fit on two shared lines. */
const MOST_LARGE = 20

/** The desktop's two rows of activities, with the button for boss hunts next to them. */
export default class MainCenterTop extends TopRows {
  readonly btnbox_0 = this.child('btnbox_0')
  readonly btnbox_1 = this.child('btnbox_1')
  readonly jzbossBtn = this.button('jzbossBtn', openBosses)
  readonly left_btn = this.button('left_btn', () => this.showOrHideBtn(true))
  readonly right_btn = this.button('right_btn', () => this.showOrHideBtn(false))
  protected override readonly rows = new ActivityButtons(
    this.node,
    ({ aid, rowId = 0 }) => {
      if (aid !== DesktopArea.TOP || HIDDEN_ROWS.includes(rowId)) return undefined
      return rowId === 1 ? this.btnbox_0 : this.btnbox_1
    },
    new Map([[BOSS, this.jzbossBtn.node]]),
  )

  override onLoad(): void {
    super.onLoad()
    const { tips } = SysOpenManager.getSystemById(BOSS) ?? {}
    if (tips) this.part('jzbossBtn', TipsComp).setData(tips)
  }
  /** Announces a new system, unless its button is hidden. */
  protected override announce(row: SysOpenRow): void {
    if (row.aid !== DesktopArea.TOP || !HIDDEN_ROWS.includes(row.rowId ?? 0)) super.announce(row)
  }
  /** Whether the rows are unfolded on a new map: always. */
  protected override readonly isOpenHere = true
  /**
   * Marks how many buttons there are. On most screens both rows share their lines, and parts below make room for them.
   */
  protected override arrange(): void {
    const count = this.btnbox_0.children.length + this.btnbox_1.children.length
    this.mark('long', count >= LONG)
    this.mark('crowded', count > MOST_LARGE)
  }
  protected override showArrow(isUnfolded: boolean): void {
    this.left_btn.node.active = !isUnfolded
    this.right_btn.node.active = isUnfolded
  }
}

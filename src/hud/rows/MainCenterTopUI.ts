import { TipsComp } from '../../ui/tips/TipsComp'
import { SysOpenManager } from '../systems/SysOpenManager'
import type { SysOpenRow } from '../tables'
import { ActivityButtons } from './ActivityButtons'
import { BOSS, LONG, openBosses, TopRows } from './TopRows'

/** Rows that belong to the bars at the edge. */
const ELSEWHERE = [0, 3]
/** With more than these, two shared lines have only room for smaller buttons. */
const ROOMY = 20

/** The desktop's two rows of activities, and beside them the hunt for bosses. */
export default class MainCenterTop extends TopRows {
  readonly btnbox_0 = this.child('btnbox_0')
  readonly btnbox_1 = this.child('btnbox_1')
  readonly jzbossBtn = this.button('jzbossBtn', openBosses)
  readonly left_btn = this.button('left_btn', () => this.showOrHideBtn(true))
  readonly right_btn = this.button('right_btn', () => this.showOrHideBtn(false))
  protected override readonly rows = new ActivityButtons(
    this.node,
    ({ aid, rowId = 0 }) => {
      if (aid !== 0 || ELSEWHERE.includes(rowId)) return undefined
      return rowId === 1 ? this.btnbox_0 : this.btnbox_1
    },
    new Map([[BOSS, this.jzbossBtn.node]]),
  )

  override onLoad(): void {
    super.onLoad()
    const { tips } = SysOpenManager.getSystemById(BOSS) ?? {}
    if (tips) this.part('jzbossBtn', TipsComp).setData(tips)
  }
  /** What stands at the edge tells of itself. */
  protected override announce(row: SysOpenRow): void {
    if (row.aid !== 0 || !ELSEWHERE.includes(row.rowId ?? 0)) super.announce(row)
  }
  /** Folded rows are unfolded on the next map. */
  protected override readonly isOpenHere = true
  /** On most screens both rows share their lines. What lies below makes room by these marks. */
  protected override arrange(): void {
    const count = this.btnbox_0.children.length + this.btnbox_1.children.length
    this.mark('long', count >= LONG)
    this.mark('crowded', count > ROOMY)
  }
  protected override showArrow(isUnfolded: boolean): void {
    this.left_btn.node.active = !isUnfolded
    this.right_btn.node.active = isUnfolded
  }
}

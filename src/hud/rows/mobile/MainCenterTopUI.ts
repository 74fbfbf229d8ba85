import { SYS_AREA_M } from '../../../config/enums'
import { GameUtils } from '../../../core/GameUtils'
import { stage } from '../../../engine/page/stage'
import { ActivityButtons } from '../ActivityButtons'
import { LONG, TopRows } from '../TopRows'

/** The number of lines; more would cover the player's figure. */
const LINES = 2
/** The width that the lines leave free for other parts, and that of a button with its gap, in design units. */
const OTHER_PARTS = 590
const BUTTON = 80

/** The phone's three rows of activities. Buttons without space appear when the arrow is pressed. */
export default class MainCenterTop2 extends TopRows {
  readonly boxes = [this.child('box0'), this.child('box1'), this.child('box2')]
  readonly btn_show = this.button('btn_show', () => this.#press())
  readonly iconShow = this.sprite('btn_show/icon')
  protected override readonly rows = new ActivityButtons(this.node, ({ mAid, mRowId = 0 }) =>
    mAid === SYS_AREA_M.CENTER_TOP ? this.boxes[mRowId - 1] : undefined,
  )

  /** The sign on the arrow that there are more buttons than fit. */
  readonly more = this.child('btn_show/more')
  /** The number of buttons that have already been shown since the rows were unfolded. */
  #passed = 0

  override onLoad(): void {
    super.onLoad()
    this.own(stage.onResize(() => this.isShow && this.arrange()))
  }

  /** Whether the rows are unfolded on the current map: not on hunting grounds, where they would cover the fight. */
  protected override get isOpenHere(): boolean {
    return !GameUtils.isFieldMap()
  }

  /** Shows the next buttons. After the last ones it folds the rows, then unfolds them again. */
  #press(): void {
    if (this.isShow && this.more.active) this.#unfold(this.#passed + this.#room)
    else this.showOrHideBtn(!this.isShow)
  }
  override showOrHideBtn(show: boolean): void {
    this.more.active = false
    if (show) this.#unfold(0)
    else super.showOrHideBtn(false)
  }
  /** Unfolds the rows, without the first `passed` buttons. */
  #unfold(passed: number): void {
    this.#passed = passed
    super.showOrHideBtn(true)
  }

  /** The number of buttons for which there is space. */
  get #room(): number {
    return LINES * Math.max(1, Math.floor((stage.width - OTHER_PARTS) / BUTTON))
  }
  protected override arrange(): void {
    const all = this.boxes.flatMap(box => box.children)
    if (this.#passed >= all.length) this.#passed = 0
    const end = this.#passed + this.#room
    for (const [index, node] of all.entries()) node.active = this.#passed <= index && index < end
    this.more.active = all.length > end
    this.mark(
      'long',
      this.boxes.some(({ children }) => children.length >= LONG),
    )
  }

  protected override showArrow(isUnfolded: boolean): void {
    this.iconShow.frame = isUnfolded ? 'main_map_right' : 'main_map_left'
  }
}

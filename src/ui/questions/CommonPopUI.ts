import { COLOR_CONST } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { TimeManager } from '../../core/TimeManager'
import { guard } from '../../engine/faults'
import { UIPanel } from '../panels/UIPanel'
import { TextScaleComp } from '../widgets/TextScaleComp'
import { ToggleComp } from '../widgets/ToggleComp'
import { PopManager, type PopParam, type PopRequest, turnOffKey } from './PopManager'

/** Seconds between two questions. */
const QUESTION_DELAY = 0.1

/** A question to the player, or a message that he has to confirm. */
export default class CommonPop extends UIPanel {
  readonly labContent = this.part('labContent', TextScaleComp)
  /** The check box "don't ask again", which only some questions have. */
  readonly toggleComp = this.part('toggleComp', ToggleComp)
  readonly btnSure = this.button('buttons/btnSure', () => this.clickSure())
  readonly btnCancel = this.button('buttons/btnCancel', () => this.clickClose())
  _sureCb: (() => void) | null = null
  _cancelCb: (() => void) | null = null
  #leaveCb: (() => void) | null = null
  /** Ends the wait of the button that opened the question. */
  #endWait: (() => void) | undefined
  _params: PopParam = {}

  override refresh(request?: PopRequest): void {
    if (!request) {
      this.closeSelf()
      return
    }
    const { msg, sureFunc, cancellFunc, leaveFunc = cancellFunc, param = {} } = request
    this.labContent.string = HtmlUtils.setColor(msg, COLOR_CONST.DEFAULT_MAIN)
    this._sureCb = sureFunc
    this._cancelCb = cancellFunc ?? null
    this.#leaveCb = leaveFunc ?? null
    this.#endWait = request.endWait
    this._params = param
    if (this.btnClose) this.btnClose.active = param.showClose !== false
    this.toggleComp.node.active = turnOffKey(param) !== undefined
    this.toggleComp.toggle.isChecked = false
    this.btnSure.text = param.okStr || '确定'
    this.btnCancel.text = param.cancelStr || '取消'
    this.btnCancel.node.active = param.buttonNum !== 1
  }

  clickSure(): void {
    const key = turnOffKey(this._params)
    if (key !== undefined && this.toggleComp.toggle.isChecked) PopManager.addNoTip(key)
    this.#answer(this._sureCb)
  }
  clickClose(): void {
    this.#answer(this._cancelCb)
  }
  override onClickClose(): void {
    this.#answer(this.#leaveCb)
  }
  override get canDecline(): boolean {
    return this.btnCancel.node.active || (this.btnClose?.active ?? false)
  }

  /** Runs the callback of an answer. Even if it fails, the panel closes, so that the next question can be shown. */
  #answer(callback: (() => void) | null): void {
    this._sureCb = null
    this._cancelCb = null
    this.#leaveCb = null
    if (callback) guard(callback)
    this.closeSelf()
  }

  override preClose(): void {
    this.#endWait?.()
    TimeManager.doOnce(() => PopManager.showNextPop(), QUESTION_DELAY)
  }
}

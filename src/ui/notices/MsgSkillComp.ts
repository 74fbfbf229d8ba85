import { IMG_URL_TYPE, RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import type { Node } from '../../engine/Node'
import { type Tween, tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'
import UIManager from '../panels/UIManager'

const TIME = 2.2
/** Seconds to wait for the burst of a finished task, with which most skills come. */
const PAUSE = 1.5
/** Seconds between two of them. */
const GAP = 0.3
/** The first skill that the player and the partner have together, and its picture. */
const MERGED = ['scht', '15100'] as const

/** Celebrates each new skill with its picture, when no window is in the way. */
export class MsgSkillComp extends ComponentBase {
  static override readonly className: string = 'MsgSkillComp'
  static instance: MsgSkillComp | null = null

  readonly card = this.child('card')
  readonly img_skill = this.sprite('card/img_skill')
  readonly img_get = this.child('card/img_get')
  readonly #waiting: string[] = []
  #pause = 0
  #motion: Tween<Node> | null = null

  override onLoad(): void {
    MsgSkillComp.instance = this
    this.card.active = false
  }
  override onDestroy(): void {
    if (MsgSkillComp.instance === this) MsgSkillComp.instance = null
  }

  showMsg(key: string): void {
    if (!this.isBusy) this.#pause = PAUSE
    this.#waiting.push(key)
  }
  /** Something is told, or about to be. */
  get isBusy(): boolean {
    return this.#waiting.length > 0
  }

  override update(dt: number): void {
    if (UIManager.instance?.isBusy) {
      if (this.card.active) this.#end()
      return
    }
    if (!this.#waiting.length || this.card.active) return
    this.#pause -= dt
    if (this.#pause <= 0) this.#show(this.#waiting[0] ?? '')
  }
  /** A window that opens over it hasn't ended it: it comes again. */
  #end(): void {
    this.#motion?.stop()
    this.card.active = false
    this.#pause = GAP
  }

  #show(key: string): void {
    const { card } = this
    const picture = RemoveLoadUtils.getImgUrl(key, '.png', IMG_URL_TYPE.SKILL_ICON)
    void this.img_skill.load(picture, `skillicon/${key === MERGED[0] ? MERGED[1] : key}`)
    card.active = true
    card.opacity = 255
    card.scale = 0.6
    this.#motion = tween(card)
      .to(0.3, { scale: 1 }, 'backOut')
      .delay(TIME)
      .to(0.3, { opacity: 0 })
      .call(() => {
        this.#waiting.shift()
        this.#end()
      })
    this.#motion.start()
  }
}

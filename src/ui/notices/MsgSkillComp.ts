import { IMG_URL_TYPE, RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import type { Node } from '../../engine/Node'
import { type Tween, tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'
import UIManager from '../panels/UIManager'

/** Seconds for which a skill is shown. */
const TIME = 2.2
/** Seconds before the first skill. Most skills come with a finished task, which has an animation of its own. */
const PAUSE = 1.5
/** Seconds between two skills. */
const GAP = 0.3
/** The key of the first skill that the player has together with the partner. */
const PARTNER_SKILL = 'scht'
/** The id under which the game's own pictures have this skill. They are shown if the server has no image. */
const PARTNER_PICTURE = '15100'

/** Celebrates new skills by showing their pictures, while no window is open. */
export class MsgSkillComp extends ComponentBase {
  static override readonly className: string = 'MsgSkillComp'
  static instance: MsgSkillComp | null = null

  readonly card = this.child('card')
  readonly img_skill = this.sprite('card/img_skill')
  readonly img_get = this.child('card/img_get')
  /** The keys of the skills that aren't finished, the visible one first. */
  readonly #waiting: string[] = []
  /** Seconds until the next skill is shown. */
  #pause = 0
  #motion: Tween<Node> | null = null

  override onLoad(): void {
    MsgSkillComp.instance = this
    this.card.active = false
  }
  override onDestroy(): void {
    if (MsgSkillComp.instance === this) MsgSkillComp.instance = null
  }

  /** Adds a skill by its id, or by `PARTNER_SKILL`. */
  showMsg(key: string): void {
    if (!this.isBusy) this.#pause = PAUSE
    this.#waiting.push(key)
  }
  /** Whether a skill is shown or waiting. */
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
  /** Hides the picture. If a window has opened over it, it is shown again afterwards. */
  #end(): void {
    this.#motion?.stop()
    this.card.active = false
    this.#pause = GAP
  }

  #show(key: string): void {
    const { card } = this
    const picture = RemoveLoadUtils.getImgUrl(key, '.png', IMG_URL_TYPE.SKILL_ICON)
    const name = key === PARTNER_SKILL ? PARTNER_PICTURE : key
    void this.img_skill.load(picture, `skillicon/${name}`)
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

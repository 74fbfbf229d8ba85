import { IMG_URL_TYPE, RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { Tween, tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'

const TIME = 2.2
/** The first skill that the player and the partner have together. */
const MERGED = 'scht'

/** Celebrates a new skill with its picture. */
export class MsgSkillComp extends ComponentBase {
  static override readonly className: string = 'MsgSkillComp'
  static instance: MsgSkillComp | null = null

  readonly card = this.child('card')
  readonly img_skill = this.sprite('card/img_skill')
  readonly img_get = this.child('card/img_get')

  override onLoad(): void {
    MsgSkillComp.instance = this
    this.card.active = false
  }
  override onDestroy(): void {
    if (MsgSkillComp.instance === this) MsgSkillComp.instance = null
  }

  showMsg(key: string): void {
    const { card } = this
    const picture = RemoveLoadUtils.getImgUrl(key, '.png', IMG_URL_TYPE.SKILL_ICON)
    void this.img_skill.load(picture, key === MERGED ? '合体' : `skillicon/${key}`)
    Tween.stopAllByTarget(card)
    card.active = true
    card.opacity = 255
    card.scale = 0.6
    tween(card)
      .to(0.3, { scale: 1 }, 'backOut')
      .delay(TIME)
      .to(0.3, { opacity: 0 })
      .call(() => {
        card.active = false
      })
      .start()
  }
}

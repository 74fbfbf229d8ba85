import { UIBase } from '../../ui/panels/UIBase'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { TextScaleComp } from '../../ui/widgets/TextScaleComp'
import { ActionType, DIR } from '../../world/figures/CritterConst'
import RoleModelComp, { type Look } from '../../world/figures/RoleModelComp'

/** What a preview shows: the player with the look, an effect, or a picture. */
export type Preview =
  { look: Look; dir?: DIR } | { effect: number; scale?: number | undefined } | { picture: string }

/** The body of a tip for looks: a preview, the text below it, and the look's set beside it. */
export default class LookBody extends UIBase {
  static override readonly className: string = 'LookBody'

  readonly boxContent = this.child('boxContent')
  readonly txtName = this.label('boxContent/txtName')
  readonly model = this.part('boxContent/stage/model', RoleModelComp)
  readonly effect = this.part('boxContent/stage/effect', EffectUIComp)
  readonly picture = this.sprite('boxContent/stage/picture')
  readonly txtDesc = this.part('boxContent/txtDesc', TextScaleComp)
  readonly boxSuit = this.child('boxSuit')
  readonly txt_suit = this.part('boxSuit/txt_suit', TextScaleComp)

  fill(name: string, preview: Preview, text: string, suit = ''): void {
    this.txtName.text = name
    this.txtDesc.string = text
    this.txt_suit.string = suit
    this.boxSuit.active = suit !== ''
    this.model.node.active = 'look' in preview
    this.effect.node.active = 'effect' in preview
    this.picture.node.active = 'picture' in preview
    if ('look' in preview) this.model.changeRes(preview.look, ActionType.Stand, preview.dir ?? DIR.DIR_DOWN)
    else if ('picture' in preview) void this.picture.load(preview.picture)
    else {
      this.effect.effectId = preview.effect
      this.effect.isCentred = true
      this.effect.node.scale = preview.scale || 1
      const forever = -1
      this.effect.startPlay(forever)
    }
  }
}

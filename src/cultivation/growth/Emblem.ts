import { ComponentBase } from '../../ui/panels/UIBase'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'

/** What an emblem shows. */
export interface Emblazoned {
  name: string
  /** Name of a picture in the icon set, and its colour. */
  icon?: string
  color?: string
  /** Id of an effect that plays in a loop in place of the icon. */
  effect?: number
  /** The text below the picture, and another one below that. */
  words?: string
  note?: string
}

/** The emblem of something that grows but isn't worn: a picture in a ring of light, with a few words. */
export default class Emblem extends ComponentBase {
  static override readonly className: string = 'Emblem'

  readonly txtName = this.label('txtName')
  readonly picture = this.sprite('picture')
  readonly light = this.part('light', EffectUIComp)
  readonly txtWords = this.rich('txtWords')
  readonly txtMore = this.rich('txtMore')

  show({ name, icon = '', color = '#f2d48a', effect = 0, words = '', note = '' }: Emblazoned): void {
    this.txtName.text = name
    this.picture.node.active = icon !== ''
    if (icon) this.picture.show({ icon, color })
    if (effect) this.light.play(effect)
    else this.light.stopPlay()
    this.txtWords.text = words
    this.txtMore.text = note
  }
}

import { COLOR_CONST, LEVLE_FORMAT } from '../../config/enums'
import { IMG_URL_TYPE, RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { getItemColor } from '../../items/things/names'
import { ComponentBase } from '../../ui/panels/UIBase'
import { TuJianManager } from './TuJianManager'
import type { CardRow } from './tables'

const pictureOf = (name: string): string => RemoveLoadUtils.getImgUrl(name, '.png', IMG_URL_TYPE.TUJIAN_IMG)

/** A card of the codex (图鉴): its picture, name and level, and how many times it is strengthened. */
export default class CardFace extends ComponentBase {
  static override readonly className: string = 'CardFace'

  readonly bg = this.sprite('bg')
  readonly icon = this.sprite('icon')
  readonly txt_name = this.label('txt_name')
  readonly txt_lv = this.digits('txt_lv')
  readonly txt_strength = this.label('txt_strength')

  show({ id, name, kicon, micon }: CardRow): void {
    const { lv, slv } = TuJianManager.getTuJianDataById(id) ?? { lv: 0, slv: 0 }
    void this.bg.load(pictureOf(kicon))
    void this.icon.load(pictureOf(micon))
    const isOwned = lv > 0
    this.icon.gray = !isOwned
    this.txt_name.text = name
    this.txt_name.color = isOwned
      ? getItemColor(TuJianManager.levelRow(id)?.needItemId ?? id)
      : COLOR_CONST.GRAY
    this.txt_lv.node.active = isOwned
    this.txt_lv.text = `${lv}${LEVLE_FORMAT.JIE}`
    this.txt_strength.node.active = slv > 0
    this.txt_strength.text = `+${slv}`
  }
}

import { GameAPI } from '../../core/GameAPI'
import { IMG_URL_TYPE, RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { getItemColor } from '../../items/things/names'
import { ComponentBase } from '../../ui/panels/UIBase'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import type { MirrorRow } from './tables'

/** The value of `gender` for male characters. */
const MAN = 1
/** The effects of the treasures are drawn small, for the map, so they are enlarged. */
const ZOOM = 1.4

/** A picture of a mirror with its treasure. */
export default class MirrorFace extends ComponentBase {
  static override readonly className: string = 'MirrorFace'

  readonly bg_img = this.sprite('bg_img')
  readonly bg = this.part('bg', EffectUIComp)
  readonly icon_eff = this.part('icon_eff', EffectUIComp)
  readonly txt_name = this.label('txt_name')

  override onLoad(): void {
    this.icon_eff.node.scale = ZOOM
  }

  show({ itemId, img_bg_small, eff_bg_id, res_id_nv, res_id_nan, name }: MirrorRow, text = name): void {
    void this.bg_img.load(RemoveLoadUtils.getImgUrl(img_bg_small, '.png', IMG_URL_TYPE.BAOJIAN_IMG))
    if (eff_bg_id) this.bg.play(eff_bg_id)
    else this.bg.stopPlay()
    this.icon_eff.play(GameAPI.me.gender === MAN ? res_id_nan : res_id_nv)
    this.txt_name.text = text
    this.txt_name.color = getItemColor(itemId)
  }
}

import type { PageParams } from '../../activities/pages/ActivityPage'
import { OfferPage } from '../../activities/pages/OfferPage'
import { DataManager } from '../../config/DataManager'
import { GameUtils } from '../../core/GameUtils'
import { MyLog } from '../../core/MyLog'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import RoleModelComp from '../../world/figures/RoleModelComp'
import './fashion.css'

/** The page of an activity that sells fashions, and shows the player wearing them. */
export default class XuanKuShiZhuangView extends OfferPage {
  readonly show = this.child('show')
  readonly title = this.part('show/title', EffectUIComp)
  readonly usermodel = this.part('show/usermodel', RoleModelComp)

  override refresh(params?: PageParams | null): void {
    super.refresh(params)
    // on other pages this column is the name of a picture, but here it is a list of ids
    if (this.data) this.#dress(this.data.activenameimg)
  }

  /** Dresses the figure. `ids` are those of a title, clothes and a weapon, joined by ",". */
  #dress(ids?: string): void {
    this.show.active = Boolean(ids)
    if (!ids) {
      MyLog.error('未配置时装显示数据')
      return
    }
    const [title = '', cloth = '', weapon = ''] = ids.split(',')
    const effect = DataManager.getData('TitleCfg', title)?.resId
    if (effect) this.title.play(effect)
    this.usermodel.changeRes({
      clothId: GameUtils.getFashionShowId(cloth),
      weaponId: GameUtils.getFashionShowId(weapon),
      // -1: without the player's own wings, soul ring and shield
      wingId: -1,
      hunhuanLv: -1,
      shieldId: -1,
      // 0: without a hat, too, since the clothes include something for the head
      hatId: 0,
    })
  }
}

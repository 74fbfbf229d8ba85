import '../growth/looks.css'
import { LEVLE_FORMAT } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { PfManger } from '../../platform/channel/PfManger'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { mayOpen, SPONSORS } from '../../ui/panels/windows'
import GrowthBox from '../growth/GrowthBox'
import { levelOf } from '../growth/growing'
import LookStage from '../growth/LookStage'
import { rebirthsAt, reincarnation } from './tracks'

/** The number of rebirths from which on sponsor rights no longer help. */
const NO_HELP_FROM = 15
/** The effect at the feet of a reborn player. */
const HALO = 129404

/** The page of reincarnation (转生): every ten stars are a rebirth. */
export default class ZhuanShengView extends UIBase {
  readonly stage = this.part('stage', LookStage)
  readonly box = this.part('box', GrowthBox)
  readonly buyRight = this.button('buyRight', () => this.openVipRight())

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: reincarnation,
      words: star => ({
        name: '转生',
        level: `${rebirthsAt(star)}${LEVLE_FORMAT.ZHUAN}`,
        stars: star % 10,
        // the tenth star already is the next rebirth
        starCount: 9,
        step: star ? '转生' : '激活',
      }),
      isNewTier: star => rebirthsAt(star) > rebirthsAt(star - 1),
      afterDraw: star => {
        this.stage.show({ name: `${rebirthsAt(star)}转`, look: {}, ground: star ? HALO : 0 })
        this.buyRight.node.active = rebirthsAt(star) < NO_HELP_FROM && mayOpen(...SPONSORS)
      },
    })
  }
  override draw(): void {
    this.box.draw()
  }

  /**
   * Opens the window of sponsor rights: sponsors find more material for reincarnation. In the Bellwyn edition it stays
   * closed once they no longer help.
   */
  openVipRight(): void {
    if (PfManger.isBellwyn && rebirthsAt(levelOf(reincarnation)) >= NO_HELP_FROM) return
    // makes the window recommend the highest sponsorship
    GameAPI.me.zhuanShengBugEffect = true
    UIManager.instance?.showPanel(...SPONSORS)
  }
}

import '../growth/looks.css'
import { LEVLE_FORMAT } from '../../config/enums'
import { UIBase } from '../../ui/panels/UIBase'
import GrowthBox from '../growth/GrowthBox'
import LookStage from '../growth/LookStage'
import { livesAt, reincarnation } from './tracks'

/** The player's lives, star by star. */
export default class ZhuanShengView extends UIBase {
  readonly stage = this.part('stage', LookStage)
  readonly box = this.part('box', GrowthBox)

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: reincarnation,
      words: star => ({
        name: '转生',
        level: `${livesAt(star)}${LEVLE_FORMAT.ZHUAN}`,
        stars: star % 10,
        starCount: 9,
        step: star ? '转生' : '激活',
      }),
      isNewTier: star => livesAt(star) > livesAt(star - 1),
      drawn: star => this.stage.show({ name: `${livesAt(star)}转`, look: {} }),
    })
  }
  override refresh(): void {
    this.box.draw()
  }
}

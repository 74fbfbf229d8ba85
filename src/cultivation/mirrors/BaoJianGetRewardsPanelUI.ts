import type { Amount } from '../../../protocol/codec'
import { UserConst } from '../../config/UserConst'
import { rows } from '../../core/rowQueries'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { Row } from '../../engine/page/View'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TipsComp } from '../../ui/tips/TipsComp'
import { TIPS_TYPE } from '../../ui/tips/TipsManager'
import { EffectUIComp, EndAction } from '../../ui/widgets/EffectUIComp'
import { ToggleComp } from '../../ui/widgets/ToggleComp'
import { TIER_FLASH } from '../growth/GrowthBox'
import { explore } from './BaoJianBagViewUI'
import MirrorFace from './MirrorFace'

/** How many times the light flashes before a rare mirror appears, by its rarity. */
const FLASHES: Record<number, number> = { 4: 2, 5: 3 }
const skipsAnimation = (): boolean =>
  Number(UserConfigManager.getConfigVal(UserConst.baoJianSkipAni, 0)) === 1

class FoundRow extends Row<Amount> {
  readonly card = this.part('card', MirrorFace)
  readonly eff = this.part('eff', EffectUIComp)
  readonly tip = this.part('card', TipsComp)

  show({ id, count }: Amount): void {
    const mirror = rows('BaoJianTypeCfg').find(({ itemId }) => itemId === id)
    if (mirror) {
      // the count takes the place of the name
      this.card.show(mirror, count > 1 ? `宝鉴精魄x${count}` : mirror.name)
      this.tip.setData({ id, isbinded: true }, TIPS_TYPE.ITEM_TIPS)
    }
    this.card.node.active = skipsAnimation()
    if (skipsAnimation()) {
      this.eff.stopPlay()
      return
    }
    this.eff.endAction = EndAction.HIDE
    this.eff.play(TIER_FLASH, {
      times: FLASHES[mirror?.type ?? 0] ?? 1,
      onEnd: () => {
        this.card.node.active = true
      },
    })
  }
}

/** The window with the items drawn from the treasury. */
export default class BaoJianGetRewardsPanel extends UIPanel {
  readonly listRewards = this.list('listRewards', FoundRow)
  readonly btnOk = this.button('btnOk', () => this.closeSelf())
  readonly btnOne = this.button('btnOne', () => this.#drawAgain(1))
  readonly btnTen = this.button('btnTen', () => this.#drawAgain(10))
  readonly skip_ani = this.part('skip_ani', ToggleComp)

  override onLoad(): void {
    super.onLoad()
    const saveSetting = (on: boolean) => UserConfigManager.setConfig(UserConst.baoJianSkipAni, Number(on))
    this.skip_ani.toggle.onChange(saveSetting)
  }
  override refresh(params?: { items?: readonly Amount[] } | null): void {
    this.skip_ani.toggle.isChecked = skipsAnimation()
    this.listRewards.data = params?.items ?? []
  }
  #drawAgain(count: 1 | 10): void {
    explore(count, items => {
      if (this.isValid) this.listRewards.data = items
    })
  }
}

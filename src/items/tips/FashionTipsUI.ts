import { ATT } from '../../config/ATT'
import type { Row } from '../../config/tables'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { MyLog } from '../../core/MyLog'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import type { ShownItem } from '../things/stock'
import type { Preview } from './LookBody'
import { LookTips } from './LookTips'
import { CLOTHES, fashionOf, fashionSuitText, fashionText, WEAPON_EFFECT } from './looks'

/** A weapon that is shown alone is drawn larger than in a hand, by this factor. */
const SCALE_ALONE = 1.6

/** The tip of a fashion: clothes or a weapon that are worn for their looks. */
export default class FashionTips extends LookTips {
  protected readonly panelId = PANEL_ID.FashionTips

  protected override showLook(item: ShownItem): void {
    const row = fashionOf(item)
    if (!row) {
      MyLog.log('未取到时装配置', item.id)
      return
    }
    const id = row.id ?? ''
    this.body.fill(row.showName ?? '', preview(id, row), fashionText(item, row), fashionSuitText(id))
  }
}

function preview(id: string, { type = CLOTHES, tipszhanshi = 0, scale }: Row<'FashionCfg'>): Preview {
  if (type === WEAPON_EFFECT) return { effect: tipszhanshi, scale: SCALE_ALONE * (scale || 1) }
  const model = GameUtils.getFashionShowId(id)
  const noOrnaments = { wingId: 0, hunhuanLv: 0, zqHuanhuaLv: 0 }
  // neither a hat nor hair, and no shield
  const bare = { hatId: -2, shieldId: -1 }
  return type === CLOTHES
    ? { look: { ...noOrnaments, ...bare, clothId: model, weaponId: 0 } }
    : { look: { ...noOrnaments, clothId: clothesNow(), weaponId: model } }
}

function clothesNow(): number {
  const worn = GameAPI.getPlayerValue<string>(ATT.net_fashion_cloth)
  return (worn && GameUtils.getFashionShowId(worn)) || GameAPI.numberOf(ATT.net_cloth_res)
}

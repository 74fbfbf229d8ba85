// The offer to use a card (直升卡) for a dragon soul (龙魂) instead of making the next piece.

import { ActiveManager } from '../../activities/state/ActiveManager'
import { upgradeCardType } from '../../config/enums'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { getCanUseUpgradeCard } from '../../items/sets/upgradeCards'
import { getAllItemCountById } from '../../items/things/queries'
import { getCfgById } from '../../items/things/rows'
import { useItemById } from '../../items/things/useItem'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'
import { PopManager } from '../../ui/questions/PopManager'
import type { ComposeRow } from './tables'

/** The `type2` of recipes for dragon souls. */
export const DRAGON_SOUL = 5
/** Pieces up to this `itemLv` are made quickly, so that no card is offered for them. */
const NO_OFFER_UP_TO = 5
/** The activity that sells the cards. */
const OFFER = 'kf_lhzs'

/**
 * Makes the piece (`compose`), unless a card could bring the player further at once. If he has one, he is asked whether
 * to use it; if not, a window shows once where it is sold. `close` is called when the card is used.
 */
export function offerCard({ id, type2 }: ComposeRow, compose: () => void, close: () => void): void {
  const row = getCfgById(id)
  const itemLv = row && 'itemLv' in row ? row.itemLv : 0
  const card =
    type2 === DRAGON_SOUL && itemLv > NO_OFFER_UP_TO
      ? getCanUseUpgradeCard(upgradeCardType.LongHun, { itemLv })
      : undefined
  if (!card) {
    compose()
    return
  }
  if (getAllItemCountById(card.itemId) > 0) {
    // a player who has had the card needn't be shown where it is sold
    UserConfigManager.setRuntimeConfig(card.itemId, 1)
    const grade = `${card.name.match(/^\d+/)?.[0] ?? ''}阶`
    const text = `是否使用<color=#64ea1a>直升卡</color>升至<color=#64ea1a>${grade}</color>`
    const use = () => {
      useItemById(card.itemId)
      close()
    }
    // when the player declines, the piece is made as usual
    PopManager.openPop(text, use, { onCancel: compose, isChoice: true })
    return
  }
  const isOffered = hasWindow(PANEL_ID.ShootUpPop) && ActiveManager.instance.getLeftTime(OFFER) > 0
  if (isOffered && UserConfigManager.getRuntimeConfig(card.itemId, 0) !== 1) {
    UserConfigManager.setRuntimeConfig(card.itemId, 1)
    UIManager.instance?.showPanel(PANEL_ID.ShootUpPop, { type: upgradeCardType.LongHun, item: card })
    return
  }
  compose()
}

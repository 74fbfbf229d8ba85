import { ActiveManager } from '../../activities/state/ActiveManager'
import { ACTIVE_IDS, upgradeCardType } from '../../config/enums'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { getCanUseUpgradeCard } from '../../items/sets/upgradeCards'
import { getAllItemCountById } from '../../items/things/queries'
import { useItemById } from '../../items/things/useItem'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'

/** The activity that sells the upgrade cards of each track. */
const sellers: Partial<Record<upgradeCardType, string>> = {
  [upgradeCardType.Wing]: ACTIVE_IDS.Activity_cbzs,
  [upgradeCardType.FaBao]: ACTIVE_IDS.Activity_fbzs,
  [upgradeCardType.ZuJi]: ACTIVE_IDS.Activity_zjzs,
  [upgradeCardType.LongHun]: ACTIVE_IDS.Activity_lhzs,
  [upgradeCardType.ChuanSong]: ACTIVE_IDS.Activity_cszs,
}

/**
 * An upgrade card lifts a track to a fixed star at once. Before the player pays for a single star he is asked whether
 * to use such a card if he has one, or shown once where to buy it. Returns true if that replaces the payment.
 */
export function offerUpgradeCard(
  track: upgradeCardType,
  /**
   * The row of the player's present stage. For the dragon soul it is the next form, for the primal spirit the ring that
   * he has pressed.
   */
  stage: { star?: number; lv?: number; itemLv?: number },
  /** The player's progress, for cards that require some. */
  reached = Number.POSITIVE_INFINITY,
): boolean {
  const card = getCanUseUpgradeCard(track, stage)
  if (!card || reached < Number(card.useAttrPars?.[0] ?? 0)) return false
  const { itemId, name } = card
  // a player who has had the card in his bag isn't led to the shop for it any more
  const wasOffered = UserConfigManager.getRuntimeConfig(itemId, 0) === 1
  if (getAllItemCountById(itemId) >= 1) {
    UserConfigManager.setRuntimeConfig(itemId, 1)
    // the name of a card begins with the stage to which it lifts
    const grade = /^\d+阶(\d+星)?/.exec(name)?.[0] ?? ''
    const green = (text: string) => `<color=#64ea1a>${text}</color>`
    PopManager.openPop(`是否使用${green('直升卡')}升至${green(grade)}`, () => {
      useItemById(itemId)
      // the composing window may still be open behind this one
      UIManager.instance?.closePanel(PANEL_ID.ComposePanel)
    })
    return true
  }
  const isOnOffer = ActiveManager.instance.getLeftTime(sellers[track] ?? '') > 0
  if (!isOnOffer || wasOffered) return false
  UserConfigManager.setRuntimeConfig(itemId, 1)
  UIManager.instance?.showPanel(PANEL_ID.ShootUpPop, { type: track, item: card })
  return true
}

// Soul rings (魂环): the red dot, and the hint for buying the next one.
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TishengManager } from '../../hud/hints/TishengManager'
import { GuideManager } from '../../tasks/guide/GuideManager'
import { giftsOn } from './gifts'
import { Gift, MembershipType, priceOfRing } from './rights'
import { VipManager } from './VipManager'

/** The first ring for which there is no hint. */
const NO_HINT_FROM = 5
/** The guide whose bubble advertises the next ring. */
export const RING_BUBBLE = 'hunhuanbubble'
/**
 * The character and the ring for which the bubble was shown. It is shown only once for each ring, although the red dot
 * is checked again whenever the player's money changes.
 */
let announcedRing = ''

/** Shows or removes the hint for buying the next ring, and returns whether the red dot is lit. */
export function updateRingHint(): boolean {
  const next = VipManager.getVipData(
    VipManager.levelOn(MembershipType.SOUL_RING) + 1,
    MembershipType.SOUL_RING,
  )
  const price = next ? priceOfRing(next, ServerTimeUtils.getOpenServerDay()) : 0
  const canBuy = price > 0 && price <= GameAPI.me.allGold
  const hasHint = canBuy && (next?.lv ?? 0) < NO_HINT_FROM
  const ring = hasHint ? `${GameAPI.selfId} ${next?.lv}` : ''
  if (!hasHint) GuideManager.removeGuide(RING_BUBBLE)
  else if (ring !== announcedRing) GuideManager.showGuide(RING_BUBBLE)
  announcedRing = ring
  TishengManager.showHunhuanUpgrade(hasHint)
  return canBuy || giftsOn(MembershipType.SOUL_RING).includes(Gift.WAITS)
}

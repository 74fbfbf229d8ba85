// Soul rings: whether there is something to claim, or to buy.
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TishengManager } from '../../hud/hints/TishengManager'
import { GuideManager } from '../../tasks/guide/GuideManager'
import { giftsOn } from './gifts'
import { Gift, priceOfRing, Track } from './rights'
import { VipManager } from './VipManager'

/** From this ring on nobody is led to the next one. */
const RARE = 5
const BUBBLE = 'hunhuanbubble'
/** Which ring the bubble has told of: the dot is asked again with every coin that comes. */
let told = ''

export function isRingDue(): boolean {
  const next = VipManager.getVipData(VipManager.levelOn(Track.SOUL_RING) + 1, Track.SOUL_RING)
  const price = next ? priceOfRing(next, ServerTimeUtils.getOpenServerDay()) : 0
  const canBuy = price > 0 && price <= GameAPI.me.allGold
  const isLed = canBuy && (next?.lv ?? 0) < RARE
  const ring = isLed ? `${GameAPI.selfId} ${next?.lv}` : ''
  if (!isLed) GuideManager.removeGuide(BUBBLE)
  else if (ring !== told) GuideManager.showGuide(BUBBLE)
  told = ring
  TishengManager.showHunhuanUpgrade(isLed)
  return canBuy || giftsOn(Track.SOUL_RING).includes(Gift.WAITS)
}

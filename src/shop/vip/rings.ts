// Soul rings: whether there is something to claim, or to buy.
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TishengManager } from '../../hud/hints/TishengManager'
import { GuideManager } from '../../tasks/guide/GuideManager'
import { giftsOn } from './gifts'
import { Gift, Track } from './rights'
import { VipManager } from './VipManager'

/** From this ring on nobody is led to the next one. */
const RARE = 5
const BUBBLE = 'hunhuanbubble'

export function isRingDue(): boolean {
  const next = VipManager.getVipData(VipManager.levelOn(Track.SOUL_RING) + 1, Track.SOUL_RING)
  const { day = 0, needGold = 0, needGold1 = 0, lv = 0 } = next ?? {}
  const price = ServerTimeUtils.getOpenServerDay() <= day ? needGold1 : needGold
  const canBuy = price > 0 && price <= (GameAPI.selfData?.allGold ?? 0)
  const isLed = canBuy && lv < RARE
  if (isLed) GuideManager.showGuide(BUBBLE)
  else GuideManager.removeGuide(BUBBLE)
  TishengManager.showHunhuanUpgrade(isLed)
  return canBuy || giftsOn(Track.SOUL_RING).includes(Gift.WAITS)
}

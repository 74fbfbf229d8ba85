// The daily sponsorship (每日赞助): its state, and the red dot of bags that the player can pay.
import type { Message } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_IDS, ACTIVE_STATUS } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { Pay } from '../offers/pay'
import { ActiveConfigManager, serverAge } from '../state/ActiveConfigManager'
import { ActiveManager } from '../state/ActiveManager'
import { windowOf } from '../state/windows'
import { caches } from './caches'

const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS
const SPONSORSHIP = ACTIVE_IDS.Activity_NewMrcz
/** The name under which the red dot of the sponsorship is reported, in place of the activity's id. */
export const SPONSORSHIP_DOT = 'mrcz'

/** Whether the activity runs now. Messages at other times are ignored. */
function isRunning(): boolean {
  const row = ActiveConfigManager.getOpenSvrActive(SPONSORSHIP)
  // without a row it has no times that could be over
  if (!row) return true
  const { start, end } = windowOf(row, serverAge())
  const now = ServerTimeUtils.getSvrTime()
  return start <= now && now < end
}

/** Checks the red dot, which also marks a bag that the player can pay: that lights the dot of the activity's tab. */
export const checkSponsorshipDot = (): void =>
  RedPointManager.getInstance().checkRedPointById(RedPointId.meirizanzhu, { mainId: SPONSORSHIP_DOT })

/** Saves the state that the server has sent: the counts, and the statuses of gift bags and rewards. */
export function onSponsorship(data: Message<'EveryDayRecharge'>): void {
  const manager = ActiveManager.instance
  const record = manager.datas.get(SPONSORSHIP)
  if (!record || !isRunning()) return
  const { count, counter, dayCount, mrList, ltList, lcList } = data
  Object.assign(record, { count, counter, dayCount })
  // the bags, the rewards for days, and a third list that is empty at present
  for (const { id, status } of [...mrList, ...ltList, ...lcList])
    manager.updateSubActiveStatus(SPONSORSHIP, id, status, { notifies: true })
  caches.mrczData = data
  checkSponsorshipDot()
  EventUtils.instance.emit(EventType.NEW_EVERY_DAY_RECHARGE, data)
}

/** Marks the first bag that the player can pay with coins or charms, and returns whether there is one. */
export function updateMeiRiZanZhuRed(): boolean {
  const { allGold: charms, allMoney: coins } = GameAPI.me
  for (const { id } of caches.mrczData?.mrList ?? []) {
    const row = DataManager.getData('DayChargeCfg', id)
    if (row?.conds !== 'buyGold') continue
    const { mainId, twoID, condsPars = [] } = row
    const status = ActiveManager.instance.getSubActiveStatus(mainId, twoID)
    const [currency, price] = condsPars.flat().map(Number)
    const money = currency === Pay.CHARMS ? charms : coins
    if (status === Active_HasGet) continue
    const canPay = money >= Number(price)
    const newStatus = canPay ? Active_CanGet : Active_NotGet
    if (status !== newStatus)
      ActiveManager.instance.updateSubActiveStatus(mainId, twoID, newStatus, { notifies: true })
    if (canPay) return true
  }
  return false
}

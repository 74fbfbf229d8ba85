// Events call players by a card that opens by itself.
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { activeManager } from '../../needs/activeManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'

/** The events whose card the player has seen, by the time of their end. */
const SEEN = 'calledTo'
const seen = () => UserConfigManager.getConfigVal<Readonly<Record<string, number>>>(SEEN, {})
const isOver = (end: number): boolean => end <= ServerTimeUtils.svrCurTime

/** As soon as the player has eyes for it, while the event has something for him. Once each time that it is held is enough. */
export function callTo(event: string, isFor: () => boolean): void {
  if (isOver(seen()[event] ?? 0))
    UIManager.instance?.offerPanel(PANEL_ID.ActivityPop, { openPars: event, isNews: isFor })
}

/** The game may load anew while the event goes on. */
export function hasSeenCall(event: string): void {
  const left = activeManager.getActiveLeftTime(event)
  if (left <= 0) return
  const others = Object.entries(seen()).filter(([, end]) => !isOver(end))
  UserConfigManager.setConfig(SEEN, {
    ...Object.fromEntries(others),
    [event]: ServerTimeUtils.svrCurTime + left,
  })
}

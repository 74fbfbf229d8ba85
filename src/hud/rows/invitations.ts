// Invitations to events: cards that open by themselves.
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { activeManager } from '../../needs/activeManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'

/** The setting with the events whose invitation the player has seen, and the times of their end in ms. */
const SETTING = 'calledTo'
const seenInvitations = () => UserConfigManager.getConfigVal<Readonly<Record<string, number>>>(SETTING, {})
const isOver = (end: number): boolean => end <= ServerTimeUtils.svrCurTime

/**
 * Invites the player to an event as soon as no other window is open, if it still concerns him then. Once he has seen the
 * invitation, he isn't invited again while the event lasts.
 */
export function inviteTo(event: string, isUseful: () => boolean): void {
  const isUnseen = () => isOver(seenInvitations()[event] ?? 0)
  const isNews = () => isUnseen() && isUseful()
  if (isUnseen()) UIManager.instance?.offerPanel(PANEL_ID.ActivityPop, { openPars: event, isNews })
}

/** Stores that the player has seen an invitation, since the page may be loaded again during the event. */
export function storeInvitation(event: string): void {
  const left = activeManager.getActiveLeftTime(event)
  if (left <= 0) return
  const stillRunning = Object.entries(seenInvitations()).filter(([, end]) => !isOver(end))
  UserConfigManager.setConfig(SETTING, {
    ...Object.fromEntries(stillRunning),
    [event]: ServerTimeUtils.svrCurTime + left,
  })
}

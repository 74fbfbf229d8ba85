import { VipPage } from '../../config/enums'
import type { Command } from '../../core/CmdUtils'
import { prefabName } from '../../engine/page/prefabName'
import { prefabs } from '../../engine/page/prefabs'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { PANEL_ID } from './PANEL_ID'
import { panelParameters } from './panelParameters'
import { prefabUrls, toolUrls, urlOf } from './registry'

/**
 * Names of prefabs that are windows or pages. If the registry doesn't list one, its id follows from the name:
 * `MailPanelUI` is "MailPanel".
 */
const WINDOW_NAME = /^\w+(Panel|View|Pop)UI$/

/** The path of a panel's prefab, if it exists. */
export function prefabOf(panel: string): string | undefined {
  const url = urlOf(panel)
  return prefabs.has(url) ? url : undefined
}

/** The paths of all panels' prefabs by their ids, whether they exist or not. */
export function panelUrls(): Record<string, string> {
  const listed: Record<string, string> = { ...prefabUrls, ...toolUrls }
  const known = new Set(Object.values(listed).map(prefabName))
  for (const name of prefabs.names)
    if (WINDOW_NAME.test(name) && !known.has(name)) listed[name.slice(0, -'UI'.length)] ??= name
  return listed
}

/** Whether a panel exists. Buttons must not lead to panels that don't. */
export const hasWindow = (panel: string): boolean => prefabOf(panel) !== undefined

/** Whether the player can open a window, or one of its tabs. Only then buttons lead to it. */
export const mayOpen = (panel: string, tab?: number): boolean =>
  hasWindow(panel) && sysOpenManager.checkIsOpen(panel, { tab })

/**
 * Whether the player may follow a link now. If it leads to a window, or a tab of it, that isn't open to him yet, he reads
 * why. Links of design tables need this where players see them before they can use them.
 */
export function mayFollow([word, panel, argument]: Command = []): boolean {
  const leadsToWindow = word === 'open' || word === 'show'
  const tab = panelParameters(argument) ?? argument
  return !leadsToWindow || sysOpenManager.checkIsOpen(String(panel), { tab, tellsWhy: true })
}

/** The panel and tab of the sponsorships. */
export const SPONSORS = [PANEL_ID.VipPanel, VipPage.SPONSORSHIPS] as const

/** Whether recharging is available, and already open to the player. */
export const isPayingOpen = (): boolean =>
  hasWindow(PANEL_ID.RechargePanel) && sysOpenManager.isOpenById('so_chongzhi')

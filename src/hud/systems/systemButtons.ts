// Functions for all buttons on the main screen that open a system.
import { DataManager } from '../../config/DataManager'
import { CmdUtils, type Command } from '../../core/CmdUtils'
import { GameAPI } from '../../core/GameAPI'
import { first } from '../../core/rowQueries'
import { activeManager } from '../../needs/activeManager'
import { hasSwitch } from '../../platform/channel/editions'
import { Pfconst } from '../../platform/channel/Pfconst'
import { LoginManager } from '../../platform/login/LoginManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import { hasWindow } from '../../ui/panels/windows'
import type { SysOpenRow } from '../tables'
import { SysOpenManager, tellWhy } from './SysOpenManager'

/** The areas of buttons on the desktop: the `aid` of their systems. Phones have `SYS_AREA_M`. */
export enum DesktopArea {
  TOP = 0,
  /** The bar at the bottom, to the left of the quick slots. */
  BAR_LEFT = 1,
  /** The same bar, to the right of them. */
  BAR_RIGHT = 2,
}

/** The `type` of systems that are announced by the pop-up of their activity. */
export const HAS_POP_UP = 2
/** The system of customer service, and its `status` while it is closed. */
const CUSTOMER_SERVICE = 'so_cjkf'
const CLOSED = 1

/** Whether the player is on a cross-server map, where most windows stay closed. He is told so. */
export function refuseOnCrossServerMap(): boolean {
  const isCrossServer = Boolean(DataManager.getData('MapCfg', GameAPI.curMapId)?.iscross)
  if (isCrossServer) MsgManager.showErrorText('跨服地图无法进行此操作')
  return isCrossServer
}

/** Opens a system's window. If an activity is held in it right now, its page opens, unless the row names another. */
export function openSystem({ cmd }: SysOpenRow): void {
  const [, panel, page] = cmd ?? []
  const runningEvent = page === undefined ? activeManager.pageHeldIn(panel) : undefined
  CmdUtils.doCmd(runningEvent ?? cmd)
}

/** Handles a click on a system's button: opens the system, or shows why that isn't possible. */
export function clickSystem(row: SysOpenRow | null): void {
  if (!row) return
  if (SysOpenManager.instance.isOpenById(row.id)) {
    if (!refuseOnCrossServerMap()) openSystem(row)
  } else tellWhy(row)
}

/** Whether customer service is available. Some editions have none, or not at all times. */
function hasCustomerService(): boolean {
  const service = LoginManager.instance.serViewInfo
  return hasSwitch('serviceButton', Pfconst.pid) || (service !== undefined && service.status !== CLOSED)
}

/** Whether a command leads to a window that exists. */
export function isBuilt([word, panel]: Command): boolean {
  return (word !== 'open' && word !== 'show') || hasWindow(String(panel))
}
/** Whether a system's button has a window to open, and the game has what the window is for. */
export function leadsSomewhere({ id, cmd = [], page, gear, parentId }: SysOpenRow): boolean {
  if (id === CUSTOMER_SERVICE && !hasCustomerService()) return false
  if (gear !== undefined && !first('EquipCfg', { otherIndex: gear })) return false
  // a page inside another window also needs that window
  const parent = parentId && SysOpenManager.getSystemById(parentId)
  return isBuilt(cmd) && (!page || hasWindow(page)) && (!parent || leadsSomewhere(parent))
}

/** The system whose button opens this one: itself, or its parent. */
export const buttonOf = (row: SysOpenRow): SysOpenRow =>
  (row.parentId && SysOpenManager.getOpenByDataId(row.parentId)) || row

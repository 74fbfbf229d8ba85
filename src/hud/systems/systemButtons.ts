// What all buttons of the main screen have in common that open a feature.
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

/** On maps of the cross-server server most windows stay closed; the player is told. */
export function refuseAbroad(): boolean {
  const isAbroad = Boolean(DataManager.getData('MapCfg', GameAPI.curMapId)?.iscross)
  if (isAbroad) MsgManager.showErrorText('跨服地图无法进行此操作')
  return isAbroad
}

/** While a game is held in its window, that one opens, unless another page is asked for. */
export function openSystem({ cmd }: SysOpenRow): void {
  const [, panel, page] = cmd ?? []
  CmdUtils.doCmd((page === undefined && activeManager.pageHeldIn(panel)) || cmd)
}

export function clickSystem(row: SysOpenRow | null): void {
  if (!row) return
  if (SysOpenManager.instance.isOpenById(row.id)) {
    if (!refuseAbroad()) openSystem(row)
  } else tellWhy(row)
}

/** Some editions have no customer service, or not now. */
function isServed(): boolean {
  const service = LoginManager.instance.serViewInfo
  return hasSwitch('serviceButton', Pfconst.pid) || (service !== undefined && service.status !== 1)
}

/** A command that opens a window which is still to be built would do nothing. */
export function isBuilt([word, panel]: Command): boolean {
  return (word !== 'open' && word !== 'show') || hasWindow(String(panel))
}
export function leadsSomewhere({ id, cmd = [], page, gear, parentId }: SysOpenRow): boolean {
  if (id === 'so_cjkf' && !isServed()) return false
  if (gear !== undefined && !first('EquipCfg', { otherIndex: gear })) return false
  // what opens from another window waits for that one, too
  const parent = parentId && SysOpenManager.getSystemById(parentId)
  return isBuilt(cmd) && (!page || hasWindow(page)) && (!parent || leadsSomewhere(parent))
}

/** The feature whose button stands for this one: its own, or that of its parent. */
export const buttonOf = (row: SysOpenRow): SysOpenRow =>
  (row.parentId && SysOpenManager.getOpenByDataId(row.parentId)) || row

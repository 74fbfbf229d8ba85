import { DataManager } from '../config/DataManager'
import { format, Lang } from '../config/Lang'
import { UserConst } from '../config/UserConst'
import { GameAPI } from './GameAPI'
import { MyLog } from './MyLog'
import {
  type CmdOption,
  mapManager,
  popManager,
  selfControl,
  taskManager,
  vipManager,
} from './needs.commands'
import { uiManager } from './needs.handlers'
import { ServerTimeUtils } from './ServerTimeUtils'
import { UserConfigManager } from './UserConfigManager'

/** The word and its arguments, as texts, numbers or lists. */
export type Command = readonly unknown[]
type Id = string | number

/** `MOVE_TYPE` */
const TO_PLACE = 1
const TO_NPC = 2
const TWO_BUTTONS = { okStr: '确定', cancelStr: '取消', buttonNum: 2 }
const RECYCLER = '1001003'

/** "tab=2&sub=1" becomes { tab: '2', sub: '1' }; texts without such signs are handed on as they are. */
function panelArgument(value: unknown): unknown {
  if (typeof value !== 'string' || !/[&=|]/.test(value)) return value
  return Object.fromEntries(
    value.split('&').map(piece => {
      const at = piece.indexOf('=')
      return at < 0 ? [piece, undefined] : [piece.slice(0, at), piece.slice(at + 1)]
    }),
  )
}

type Open = (panel: string, argument?: unknown) => void
const opener = (open: Open) => (list: Command) => {
  if (list.length === 2) open(String(list[1]))
  else if (list.length === 3) open(String(list[1]), panelArgument(list[2]))
  else MyLog.log('窗口打开 ，二个参数以上了', list)
}

/** The map and cell stand in a list of their own or right after the word. */
function walkToCell(list: Command, arrival: CmdOption | null = null): void {
  const [mapId, x, y] = (Array.isArray(list[1]) ? list[1] : list.slice(1)) as Id[]
  if (mapId !== undefined && x !== undefined && y !== undefined)
    selfControl.startAutoMoveToMap(mapId, x, y, TO_PLACE, arrival)
}

function walkToNpc([, id, arrival]: Command): void {
  const npc = DataManager.getData('NpcCfg', id as Id)
  if (!npc) return
  const command = (arrival as CmdOption | undefined) ?? { cmd: 'npc', pars: id }
  selfControl.startAutoMoveToMap(npc.mapId, npc.initX, npc.initY, TO_NPC, command, npc.transferId)
}

function flyToNpc([, id, confirm, command]: Command): void {
  const fly = () => mapManager.fly2Npc(id as Id, command)
  if (Number(confirm) !== 1) {
    fly()
    return
  }
  const npc = DataManager.getData('NpcCfg', id as Id)
  if (!npc) return
  if (npc.mapId === GameAPI.curMapId) fly()
  else popManager.openPop(format(Lang.pop_1, npc.name), fly, null, TWO_BUTTONS)
}

function flyToImprove([, id, silence]: Command): void {
  const npc = DataManager.getData('NpcCfg', id as Id)
  if (!npc) return
  const fly = () => mapManager.fly2Npc(id as Id)
  if (npc.mapId === GameAPI.curMapId) fly()
  else {
    const question = `是否立即切换地图前往${npc.name}提升？`
    popManager.openPop(question, fly, null, { ...TWO_BUTTONS, check: silence })
  }
}

function openActivity([, activity]: Command): void {
  const id = String(activity)
  if (id === 'familybossmap' || id === 'familybossmapkf') {
    const hour = ServerTimeUtils.getOpenServerHourInt()
    const shown = UserConfigManager.getConfigVal<unknown>(UserConst.familyBossShowTime, '')
    if (!GameAPI.hasGuild || shown === hour) return
    UserConfigManager.setConfig(UserConst.familyBossShowTime, hour)
  }
  uiManager.showPanel('ActivityPop', activity)
  if (id.startsWith('hd_dfzc')) uiManager.showPanel('BattlePanel', 2)
}

const commands = new Map<string, (list: Command) => void>(
  Object.entries({
    open: opener((panel, argument) => uiManager.showPanel(panel, argument)),
    show: opener((panel, argument) => uiManager.showOrHidePanel(panel, argument)),
    npc: walkToNpc,
    flynpc: flyToNpc,
    tipflynpc2up: flyToImprove,
    flyPos: ([, transfer]) => mapManager.flyByTransfer(transfer as Id),
    autofight: () => {
      selfControl.stopAutoMove()
      selfControl.startAutoFight()
    },
    goto: list => walkToCell(list),
    gotofight: list => walkToCell(list, { cmd: 'autofight' }),
    taskid: ([, task]) => taskManager.doTaskById(task as Id),
    task: ([, ...command]) => CmdUtils.doCmd(command),
    huodong: openActivity,
    enter: ([, mapId]) => mapManager.enterMap(mapId as Id),
    map: ([, mapId]) => mapManager.enterMap(mapId as Id),
  }),
)

/** Runs the command links of design tables, tasks, buttons and rich texts. */
export class CmdUtils {
  /** Unknown words do nothing. */
  static doCmd(list: Command | null | undefined): void {
    if (list?.length) commands.get(String(list[0]))?.(list)
  }

  static clickText(text: string, separator = ','): void {
    if (text) CmdUtils.doCmd(text.split(separator))
  }

  static doCmdOption(option: CmdOption | null | undefined): void {
    if (option?.cmd) CmdUtils.doCmd([option.cmd, option.pars, option.parsEx])
    else if (option) {
      MyLog.error('cmd option is null:', option)
      if (Array.isArray(option)) CmdUtils.doCmd(option)
    }
  }

  static openDlg(panel: string, argument?: unknown): void {
    uiManager.showPanel(panel, panelArgument(argument))
  }

  static openRecharge(): void {
    uiManager.showOrHidePanel('ShopPanel', 4)
  }

  /** Recycling from anywhere is for those who ever paid or have the right as VIPs. */
  static openRecycleDlg(): void {
    if ((GameAPI.selfData?.rechargeRmb ?? 0) > 0 || vipManager.checkPermission('Recycle')) {
      uiManager.showPanel('RecyleView')
      return
    }
    const question = format(Lang.open_recycle, vipManager.getPermissionWithMinLv('Recycle'))
    const becomeVip = () => uiManager.showPanel('VipPanel', 0)
    const goThere = () => mapManager.fly2Npc(RECYCLER)
    const options = { okStr: '成为会员', cancelStr: '传送', showClose: true }
    popManager.openPop(question, becomeVip, goThere, options)
  }
}

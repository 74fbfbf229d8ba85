// The types of the design tables about systems, their buttons, and hints.
import type { ATT } from '../config/ATT'
import type { Command } from '../core/CmdUtils'
import type { NormalTipsData } from '../ui/tips/NormalTipsUI'

/** A system of the game: the rule by which it opens, and its buttons on desktop and phone. */
export interface SysOpenRow {
  id: string
  name: string
  /** The id of the text in `ErrorCfg` that says what is missing. */
  desc?: string
  /** The rule by which it opens: an `OpenType` of `openRules.ts`. */
  openType: number
  /** The parameters of that rule, which `OpenType` lists; for most systems the level. */
  openPars?: readonly (number | string)[]
  /** For systems that used to open earlier: players who had reached this level by then keep them open. */
  settled?: number
  /** The activity that must be running. */
  activityId?: string
  /** The name of an attribute that opens the system at once if its value is 1. */
  openEquip?: keyof typeof ATT
  /** The command of the button. */
  cmd?: Command
  /** The page of a larger window that contains the system. Without that page the button is hidden. */
  page?: string
  /** The command that is carried out instead, if the button already exists when the system opens. */
  notifyCmd?: Command
  /** 1: the command is carried out at once when the system opens. */
  needOpen?: 0 | 1
  /** The container of the gear for which the system exists. If the game has no such gear, the button is hidden. */
  gear?: number
  /** The system whose button also stands for this one. */
  parentId?: string
  /** 2: a pop-up announces the opening. */
  type?: number

  // ---- the button on the desktop ----

  /** The area on the desktop: a `DesktopArea` of `systemButtons.ts`. */
  aid?: number
  /** The row at the top of the desktop, or the position in the bar. */
  rowId?: number
  /** The position among the buttons that stay when the row at the top is folded. */
  colId?: number
  /** The picture on the desktop. Activities also have it on phones. */
  btnId?: string
  /** The key of the button, a letter or digit. */
  key?: string

  // ---- the button on the phone ----

  /** The area on the phone: a `SYS_AREA_M`. */
  mAid?: number
  /** The row on the phone. */
  mRowId?: number
  /** The column in the phone's grid at the bottom right. */
  mColId?: number
  /** The picture in the phone's grid, and in the announcement of the system. */
  mBtnId?: string

  // ---- the button on both screens ----

  /** The order of the buttons of activities, and of systems that open at the same moment. */
  sortIndex?: number
  /** 1: the button is visible before the system opens. */
  alwaysShow?: 0 | 1
  tips?: NormalTipsData

  // ---- buttons of activities, at the top ----

  /** 1: a light runs around the button until it is clicked. */
  showEffct?: number
  /** The id of an effect that replaces the picture. */
  iconEffect?: number
  /** The time below the button: 2 for a group of activities, 3 until `endTime`, 4 for activities of one day. */
  activityType?: number
  /** The time of the end in seconds, by the server's clock. */
  endTime?: number
  /** 1: the remaining time of the group is shown. */
  timeFlash?: number

  /** Whether the system is open. It isn't a column, but stored here while the game runs. */
  isOpen?: boolean
}

/** A button that stays visible when its row is folded. */
export interface SysStayRow {
  /** The id of the system. */
  id: string
  /** The rank among the buttons of the row: those with the lowest numbers stay. */
  index: number
  /** The editions to which the row belongs. An edition with rows of its own shows only these. */
  pids?: readonly (string | number)[]
  minLv: number
  maxLv: number
  /** The range of days since the server's opening. */
  minDay?: number
  maxDay?: number
}

/** A hint about something that the player can improve now. */
export interface TiShengRow {
  id: string
  name: string
  cmd: Command
  /** The position in the list: lower numbers come first. */
  index?: number
  /** The badge in the corner: a `Badge` of `TishengManager.ts`. */
  jiaobiao?: number
  minLv: number
  maxLv: number
}

/** Something that can be made in the furnace. */
export interface ComposeHintRow {
  id: string
  type?: number
  /** 1: the player gets a hint when he can make it. */
  isPromote?: number
}

declare module '../config/tables' {
  interface Tables {
    ComposeCfg: ComposeHintRow
    TiShengCfg: TiShengRow
    SysOpenCfg: SysOpenRow
    SysStayCfg: SysStayRow
  }
}
declare module '../core/events' {
  interface Events {
    SYSTEM_OPEN: [system: SysOpenRow]
    SYSTEM_CLOSE: [system: SysOpenRow]
  }
}

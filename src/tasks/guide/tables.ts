// Row types of the design tables for guides: arrows and pictures that show the player where to tap next.
import type { Command } from '../../core/CmdUtils'

/** The side of the target on which the guide is shown. */
export enum Side {
  LEFT = 0,
  RIGHT = 1,
  BELOW = 2,
  ABOVE = 3,
}

/** One step of a guide: its target, and its text or picture. */
export interface GuideArrowRow {
  id: string
  /** Only one guide of a group is shown at a time. */
  groupid: string | number
  /**
   * The path to the target node from the root of the interface, in several parts. "*" stands for any name, and ".."
   * leads back to the parent. Empty if this layout doesn't need the step.
   */
  node: string[]
  /** The path on phones, if it differs. */
  mNode?: string[]
  /** The side on phones, if it differs. */
  mDir?: Side
  /** The text on phones, if it differs. */
  mDesc?: string
  /**
   * The parent node of the guide, which nodes in front of it can cover. By default the guide is in front of
   * everything.
   */
  parentNode?: string
  /** 0 an arrow with a text, 1 a picture. */
  arrowtype: 0 | 1
  dir: Side
  /** The arrow's text. */
  desc?: string
  /** 1: a frame of light around the target. */
  isLight?: 0 | 1
  /** Seconds in sight after which a step with an arrow runs its command and ends. */
  tirggerTime?: number
  /** Seconds in sight after which a step with a picture runs its command and ends. */
  maxtime?: number
  nextId?: string
  /** 1: the previous step is skipped if its target is out of sight and this one's is in sight. */
  isAhead?: 1
  /** The command that runs when its time is over, or when its picture is clicked. */
  cmd?: Command
  /** The picture: an effect's number, or the name of an image. */
  effect?: string | number
  /** Position of the countdown on the picture. */
  txtoffset?: [x: number, y: number]
  /** Moves the picture away from its usual place at the target. */
  offsetX?: number
  offsetY?: number
}

/** The events that can show a guide. */
export enum Trigger {
  /** Not used. */
  level_change = 1,
  /** A window has opened. The value is its `PANEL_ID`. */
  open_dlg = 2,
  /** The player has gained coins (元宝). */
  money = 4,
  /** The player has entered a map. */
  mapenter = 9,
  /** A feature has opened. The value is its id, or the id of the feature whose button leads to it. */
  system = 101,
  /** The player has learned a skill. */
  skill = 102,
  /** The player has stood still without any input. The value is the time in seconds. */
  idle = 103,
  /** The player has revived. */
  revived = 104,
  /** The number of an item in the bag has changed. The value is the item's id. */
  item = 105,
}

/** Conditions for showing a guide. Their parameters are in one text, separated by "#". */
export enum Condition {
  /** A task has this `TASK_STATUS`. */
  taskState = 2,
  /** An entry of the player's `vipStatus` has this value. */
  newvipLevel = 3,
  /** The bag has only a few free slots. */
  bagFull = 4,
  /** A window is open (1) or closed (2). */
  panelState = 5,
  /** Not used. */
  taskAuto = 6,
  /** The player is on this map, and his partner is at most of level 1. */
  mapId = 7,
  /** The player's partner is below this level, and he has the coins for its next one. */
  huobanmoney = 8,
  /** The player has done this many of the first steps in the workshop of divine gear. */
  jd = 12,
  /** Not used. */
  vipLevel = 42,
  /** Not used. */
  isAutoFight = 43,
  /** The player stands still, and no window is open. */
  atRest = 101,
  /** The player hasn't seen the step yet, and has never tapped on its target. */
  isNew = 102,
  /** The player has the item. */
  owns = 103,
  /** The current task asks for monsters that are in sight. */
  hunts = 104,
  /** The player's figure neither walks nor fights automatically. */
  decides = 105,
}

export enum Action {
  /** Shows a step. The argument is its id in `GuideArrowCfg`. */
  showArrow = 1,
  /** Not used. */
  autoTask = 8,
}

/** A guide: when it is shown, and its first step. */
export interface GuideRow {
  id: string | number
  /** The events that show it. The value is, for example, the window that opens or the seconds of standing still. */
  trigger?: [kind: Trigger, value?: string][]
  minLv: number
  maxLv: number
  /** Groups of conditions. All conditions of at least one group must be fulfilled. */
  checkGroup?: [kind: Condition, parameters: string][][]
  doThing: [kind: Action, argument: string][]
}

declare module '../../config/tables' {
  interface Tables {
    GuideArrowCfg: GuideArrowRow
    GuideCfg: GuideRow
  }
}

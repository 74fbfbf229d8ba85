// Design tables of the codex (图鉴). The key of a level's row is the card's id and two digits for the level.
import type { Param } from '../../config/tables'

/** A card of the codex. Its id is also that of the item that unlocks it. */
export interface CardRow {
  id: string
  /** The number of the grade, from 1, and its name. */
  rank: number
  rankname: string
  name: string
  /** Names of the pictures of the grade's emblem and of the monster. */
  kicon: string
  micon: string
  /** The card is shown from this day of the server and this player level on. */
  conditions?: [day: number, level: number]
}

/** A card at a level, or strengthened a number of times. */
export interface CardStepRow {
  /** The card's id. */
  id: string
  lv: number
  magics: string[]
  magicsPars: string[]
  /** The item that the next step costs. The highest level has no count, but the item still colours the card's name. */
  needItemId: string
  needItemCount?: number
}

/** The bonus when all cards of a grade have a level. The second row of a grade replaces the first. */
export interface CardSuitRow {
  id: string
  rank: number
  lv: number
  magics: string[]
  magicsPars: string[]
}

/** The cards that a card can be converted into. */
export interface CardChangeRow {
  itemId: string
  id: string
  name: string
  targetId: string[]
  /** The position in the list of targets. */
  index: number
  /** The price per card in charms: for a chosen target, and for a random one. */
  money: number
  moneyRandom: number
}

declare module '../../config/tables' {
  interface Tables {
    TuJianCfg: CardRow
    TuJianUpgradeCfg: CardStepRow
    TuJianQiangHuaCfg: CardStepRow
    TuJianSuitCfg: CardSuitRow
    TuJianZhuanHuanCfg: CardChangeRow
    /** How much essence a card gives when it is taken apart. */
    TuJianFenJieCfg: { itemId: string; count: number; rank: number }
    /** The monster whose soul is being refined. */
    TuJianLianHuaCfg: { id: string; name: string; lv: number; quality: number }
    /** Items that give experience for the skill that captures souls. */
    TuJianLianWuCfg: { itemId: string; exp: number }
    TuJianConstCfg: Param
  }
}

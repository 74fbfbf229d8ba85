// The tables of systems that raise equipment slots. The row of a level says what the slot gives at that level, and what
// the next level costs. A level without a row can't be reached.

type Ids = readonly string[]
type Values = readonly unknown[]

/** A slot at a level of tempering (淬炼). */
export interface TemperingRow {
  weiDu: number
  part: number
  id: number
  /** The price of the next level: the ids of the materials, their counts, and the coins. */
  cumd?: Ids
  cumCount?: readonly (number | string)[]
  needMoney?: number
  /** The level that the player must have for the next one. */
  needLevel?: number
  magic?: Ids
  magicPars?: Values
}
/** A slot of the gear of gods and demons at a level of refining (精炼). The price in items is written as "item,count". */
interface RefiningRow {
  weiDu: number
  part: number
  id: number
  money?: number
  cumd?: string
  magic?: Ids
  magicPars?: Values
}
/** A skill that a tempered slot gives from a level on. */
interface TemperingSkillRow {
  /** The container and the slot, such as "12_0"; more may follow. */
  id: string
  /** The container and the slot for which the skill is. */
  type?: number | string
  level: number
  skillIcon: string
  skilldesc: string
  magic?: Ids
  magicPars?: Values
}

/** The bonus when all slots of a container have reached a level. */
interface LevelSuitRow {
  weiDu: number
  lv: number
  tips?: string
  magic?: Ids
  magicPars?: Values
}

declare module '../items/worn/tables' {
  interface StrengthRow {
    id: number
    /** The chance that one stone adds, in percent: for weapon and clothes, and for the other slots. */
    rate1?: number
    rate2?: number
    money1?: number
    money2?: number
    itemId1?: string
  }
  interface LianHunRow {
    /** The id of the material, or several ids separated by ";". */
    cumd?: string
    cumCount?: string | number
  }
  interface DominionRow {
    weiDu?: number
    part?: number
    id?: number
    cumId?: Ids
    cumCount?: readonly (number | string)[]
  }
  interface AwakenRow {
    /** The containers whose slots it is for. */
    weiDu?: readonly (number | string)[]
    place?: number
    /** The piece whose name the slot has at this level. */
    defaultEquip?: string
    itemIds?: Ids
    itemCounts?: readonly (number | string)[]
  }
}
declare module '../items/sets/tables' {
  interface DominionSuitRow extends LevelSuitRow {}
}
declare module '../config/tables' {
  interface Tables {
    EquipCuiLianCfg: TemperingRow
    EquipCuiLianSkillCfg: TemperingSkillRow
    EquipLianHunSuitCfg: LevelSuitRow
    EquipCuiLianSultCfg: LevelSuitRow
    SMJingLianCfg: RefiningRow
    /** Stages have ids that count on their own. */
    SMJingLianSultCfg: LevelSuitRow & { id: number }
  }
}

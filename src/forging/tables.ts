// The tables of systems that raise equipment slots. The row of a level says what the slot gives at that level, and what
// the next level costs. A level without a row can't be reached. `magic` has the ids of the attributes that a row gives,
// and `magicPars` their values.

type Ids = readonly string[]
type Values = readonly unknown[]

/** A slot at a level of tempering (淬炼). */
export interface TemperingRow {
  /** The container of the slot: an `ItemIndex`. */
  weiDu: number
  /** The slot. */
  part: number
  /** The level. */
  id: number
  /** The materials for the next level. */
  cumd?: Ids
  /** How many of each of the materials the next level costs. */
  cumCount?: readonly (number | string)[]
  /** The coins for the next level. */
  needMoney?: number
  /** The level that the player must have for the next one. */
  needLevel?: number
  magic?: Ids
  magicPars?: Values
}
/** A slot of the gear of gods and demons at a level of refining (精炼). */
interface RefiningRow {
  /** The container of the slot: an `ItemIndex`. */
  weiDu: number
  /** The slot. */
  part: number
  /** The level. */
  id: number
  /** The coins for the next level. */
  money?: number
  /** The material for the next level, as "item,count". */
  cumd?: string
  magic?: Ids
  magicPars?: Values
}
/** A skill that a tempered slot gives from a level on. */
interface TemperingSkillRow {
  /** The container, the slot and the number of the skill, such as "12_0_1". */
  id: string
  /** The container and the slot that gains the skill, such as "12_0". */
  type?: number | string
  level: number
  skillIcon: string
  skilldesc: string
  magic?: Ids
  magicPars?: Values
}

/** The bonus when all slots of a container have reached a level. */
interface LevelSuitRow {
  /** The container whose slots count: an `ItemIndex`. */
  weiDu: number
  /** The level that all slots have reached. */
  lv: number
  /** The bonus as a text. */
  tips?: string
  magic?: Ids
  magicPars?: Values
}

declare module '../items/worn/tables' {
  interface StrengthRow {
    /** The level. */
    id: number
    /** The chance that one stone adds, in percent, for weapon and clothes. */
    rate1?: number
    /** The chance that one stone adds, in percent, for the other slots. */
    rate2?: number
    /** The coins for the next level of weapon and clothes. */
    money1?: number
    /** The coins for the next level of the other slots. */
    money2?: number
    /** The stone. */
    itemId1?: string
  }
  interface LianHunRow {
    /** The id of the material, or several ids separated by ";". */
    cumd?: string
    /** How many of each material the next level costs, separated by ";" if there are several. */
    cumCount?: string | number
  }
  interface DominionRow {
    /** The container of the slot: an `ItemIndex`. */
    weiDu?: number
    /** The slot. */
    part?: number
    /** The level. */
    id?: number
    /** The materials for the next level. */
    cumId?: Ids
    /** How many of each of the materials the next level costs. */
    cumCount?: readonly (number | string)[]
  }
  interface AwakenRow {
    /** The containers whose slots it is for. */
    weiDu?: readonly (number | string)[]
    /** The slot. */
    place?: number
    /** The typical piece of this level, whose name an empty slot shows. */
    defaultEquip?: string
    /** The materials for the next level. */
    itemIds?: Ids
    /** How many of each of the materials the next level costs. */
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
    /** `id` is the number of the bonus, from 1. */
    SMJingLianSultCfg: LevelSuitRow & { id: number }
  }
}

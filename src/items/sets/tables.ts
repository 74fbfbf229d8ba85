// Sets of gear: the rows of the tables that say what pieces of the same set give. Each family has rules of its own.

type Ids = readonly string[]
type Values = readonly unknown[]

/** One stage of a set: what a number of its pieces give. */
export interface SuitRow {
  id: string
  /** The container of its pieces. */
  weiDu?: number
  equips: Ids
  /** How many names the tip writes in a line. */
  lineCount?: number
  /** The headline over all stages; without it the tip shows the name of the first stage. */
  taozhuangzongcheng?: string
  name: string
  /** How many pieces the stage needs. */
  suitType: number
  magic?: Ids
  magicPars?: Values
  tipshideatt?: Ids
  desc?: string
  equipLevel?: number
  /** Only the highest set of a family gives its bonus, if several are reached with the same number of pieces. */
  family?: string
}

/** A set whose bonus the tip shows only when all its slots are filled. */
interface BaseSuitRow {
  /** The set's slots, as texts. */
  buwei: Ids
  equipLevel: number
  equips: Ids
  lineCount?: number
  name: string
  illustrate?: string
}

/** A stage of a set whose pieces are raised together. `position` holds the slot of each piece. */
export interface StageRow {
  equipLevel: number
  position: readonly (string | number)[]
  equips: Ids
}
export interface OldSuitRow extends StageRow {
  type: number | string
  clientmagic?: Ids
  clientmagicPars?: Values
  /** The set's skills: a row of `FakeSkillCfg`, and the stage from which the skill works. */
  skill?: readonly (readonly [skill: string | number, stage: number])[]
}
interface ShengShouSuitRow extends StageRow {
  typelv?: number | string
  lv?: number
  magic?: Ids
  magicPars?: Values
  suitname?: string
  skilldesc?: string
}
interface WuShengSuitRow extends StageRow {
  id: number | string
  skillid?: number | string
  skillDesc?: string
}

/** The bonus when all slots have reached a level of dominion (主宰). */
export interface DominionSuitRow {
  tips?: string
}

interface ShenQuanSuitRow {
  magic?: Ids
  magicPars?: Values
  /** A row of `FakeSkillCfg`. */
  fakeSkill?: string
}

/** A weapon, clothes and a title that belong together, and the star that each of them must have. */
export interface FashionSuitRow {
  weapon: string
  cloth: string
  title: string
  level: number
  skillTipsDesc?: string
  /** The equipment that it strengthens: 5 for the ten ordinary pieces, 6 for gear of gods and demons (神魔). */
  magic2?: string | readonly (string | number)[]
  /**
   * The shares by which it strengthens that equipment: for each placeholder in the description a list with an entry for
   * each star.
   */
  magicPars2?: readonly (readonly (readonly [star: number, share: number])[])[]
}

declare module '../../config/tables' {
  interface Tables {
    EquipSuitCfg: SuitRow
    /** Sets of the ten ordinary pieces, and of gear of gods and demons (神魔). */
    EquipSuit2Cfg: SuitRow
    EquipBaseSuitCfg: BaseSuitRow
    EquipShenZhuangSuitCfg: DominionSuitRow
    OldShenBingSuitCfg: OldSuitRow
    OldMoBingSuitCfg: OldSuitRow
    ShengShouSuitCfg: ShengShouSuitRow
    WuShengSultCfg: WuShengSuitRow
    ShenQuanSuitCfg: ShenQuanSuitRow
    FashionSuitCfg: FashionSuitRow
  }
}

// The rows of the furnace's recipes.
import type { COST_MONEY_TYPE } from '../../config/enums'
import type { Row } from '../../config/tables'
import type { Conditioned } from './rules'

export type Counts = readonly (readonly [id: string, count: number | string])[]

declare module '../../hud/tables' {
  /**
   * `id` is the product, `type` the kind of recipe: 5 for books, 6 for stones, 21 for the forge, which has its own
   * page.
   */
  interface ComposeHintRow extends Conditioned {
    /** A finer division of `type`. */
    type2?: number
    /** 0 hides the recipe. */
    isShow?: 0 | 1
    /** 1: a red dot shows when the player can make the item. */
    isNotice?: 0 | 1
    /** The group in the list of recipes. */
    sortIndex?: number
    /** The name of the group. */
    typeName?: string
    /** The subgroup in the group. */
    subSortIndex?: number
    /** The name of the subgroup. */
    typeName2?: string
    /** The position in the subgroup. */
    index?: number
    /** Hides the recipe from players whose piece in that slot has a higher `itemLv`. Only read if there are `conditions`. */
    closeEquipLv?: readonly [container: number, slot: number, itemLv: number]
    /** The materials. On the page of the forge the first ten are placed around the product. */
    item1?: Counts
    /** Containers whose items count as materials, too; -1 stands for none. */
    equipIndex?: readonly number[]
    /** The price of one item. */
    needMoney?: number
    /** The currency, which no recipe with a price lacks. */
    consumeType?: COST_MONEY_TYPE
    /** 1: the product is put on or used at once. */
    isAutoWear?: 0 | 1
    /** The slot of the piece that the product replaces, as "container,slot". */
    targetIndex?: readonly string[]
    /** The skill that the book teaches: an id for each profession, joined by "#". */
    skillId?: string
    /** The chance of success in the forge, from 0 to 1. */
    rate?: number
    /** The materials that a failure in the forge costs; without this all of them. */
    lost?: Counts
  }
}

export type ComposeRow = Row<'ComposeCfg'>

/** The `type` of recipes for the forge (打造). */
export const FORGED = 21

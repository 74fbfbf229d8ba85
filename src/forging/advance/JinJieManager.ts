import { COST_MONEY_TYPE } from '../../config/enums'
import { GameUtils } from '../../core/GameUtils'
import { rows } from '../../core/rowQueries'
import { testBetterWearEquip } from '../../items/offers/betterEquip'
import { ITEM_ID } from '../../items/things/ItemConst'
import { getAllItemCountById, getItemInfo } from '../../items/things/queries'
import { ownStanding } from '../compose/recipes'
import { isOpenTo } from '../compose/rules'
import { parseItemCount } from '../itemCounts'
import type { AdvanceRow } from './tables'

/** A part of the price: `num1` is what the player has, `num2` what it costs, `result` whether that is enough. */
export interface Cost {
  result: boolean
  num1: number
  num2: number
}
const cost = (num1: number, num2: number): Cost => ({ result: num1 >= num2, num1, num2 })

/** Which worn pieces the player can advance (进阶) to better ones. */
export class JinJieManager {
  /** The slots that can be advanced now, by their container. */
  static readonly canjinjieData = new Map<number, number[]>()

  /** Whether the player meets the row's conditions. A row that can't be checked is closed, and doesn't stop the others. */
  static checkEquipOpen(row: AdvanceRow): boolean {
    try {
      return isOpenTo(row, ownStanding())
    } catch (error) {
      GameUtils.reportError(error)
      return false
    }
  }

  /** The pieces that it costs. The worn one counts, too. */
  static checkCostEquip({ needEquips, weidu, place }: AdvanceRow): Cost {
    const [id, count] = parseItemCount(needEquips)
    const isWorn = getItemInfo(place, weidu)?.id === id
    return cost(getAllItemCountById(id) + (isWorn ? 1 : 0), count)
  }
  static checkCostItem({ needItems }: AdvanceRow): Cost {
    const [id, count] = parseItemCount(needItems)
    return cost(getAllItemCountById(id), count)
  }
  /** The price in coins, or in divine stones for rows that cost no coins. */
  static checkCostCoin({ money, consumeItem = 0 }: AdvanceRow): Cost {
    return money > 0
      ? cost(GameUtils.getOwnerMoney(COST_MONEY_TYPE.MONEY_ALL), money)
      : cost(getAllItemCountById(ITEM_ID.HDSS_ID), consumeItem)
  }
  static canPay(row: AdvanceRow): boolean {
    return [
      JinJieManager.checkCostEquip(row),
      JinJieManager.checkCostItem(row),
      JinJieManager.checkCostCoin(row),
    ].every(({ result }) => result)
  }

  /** Whether the player can pay for the piece, and wears none that is as good. It counts even if he can't wear it yet. */
  static checkJinJieRed(row: AdvanceRow): boolean {
    return JinJieManager.canPay(row) && testBetterWearEquip(row.taregtEquip) !== false
  }
  /** Whether any piece of a container can be advanced. Also updates `canjinjieData`, from which the slots are read. */
  static checkTopTabRed(container: number): boolean {
    const due = rows('JinJieCfg').filter(
      row =>
        row.weidu === container && JinJieManager.checkEquipOpen(row) && JinJieManager.checkJinJieRed(row),
    )
    if (due.length) JinJieManager.canjinjieData.set(container, [...new Set(due.map(({ place }) => place))])
    else JinJieManager.canjinjieData.delete(container)
    return due.length > 0
  }
  /** Whether a slot can be advanced, as of the last call of `checkTopTabRed` for its container. */
  static checkLeftTabRed(container: number, place: number): boolean {
    return JinJieManager.canjinjieData.get(container)?.includes(place) ?? false
  }
}

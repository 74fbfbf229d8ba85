import { DataManager } from '../../config/DataManager'
import { UserConst } from '../../config/UserConst'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { TimeManager } from '../../core/TimeManager'
import { getAllItemCountById } from '../../items/things/queries'
import { getItemConfigById } from '../../items/things/rows'
import { getLeftBagNum } from '../../items/things/stock'
import { checkCanUseItem, useItemById } from '../../items/things/useItem'
import { shopManager } from '../../needs/shopManager'
import { isBelow } from './health'

/** Seconds between two checks of the player's life. */
const CHECK_INTERVAL = 0.4
/** Ms without an answer after which a purchase counts as failed. */
const PURCHASE_TIMEOUT = 10_000

/** With this few free slots, the last potion is replaced before the player drinks it: loot may soon fill its slot. */
const FEW_SLOTS = 5

/** The ids of all healing potions, the weakest first. */
export const potionList = (): string[] =>
  String(DataManager.getGlobalPars('hpItem0') ?? '')
    .split(';')
    .filter(Boolean)

const isChosen = (id: string): boolean => UserConfigManager.getConfigVal(`autoDrug${id}`, 1) === 1
const hasLevelFor = (id: string): boolean => (getItemConfigById(id)?.needLv ?? 0) <= GameAPI.me.level

/** Drinks healing potions while the player's life is low, and buys new ones when they run out. */
export class Potions {
  #timer = 0
  /** The client's time of the unanswered purchase; 0 without one. */
  #purchaseSentAt = 0

  /** Starts to watch the player's life. Runs after each hit on him. */
  check(): void {
    if (UserConfigManager.getConfigVal<number>(UserConst.autoUseHpDrug, 0) !== 1) this.stop()
    else this.#timer ||= TimeManager.doLoop(() => this.drink(), CHECK_INTERVAL)
  }
  stop(): void {
    TimeManager.clearTimer(this.#timer)
    this.#timer = 0
  }
  forgetPurchase(): void {
    this.#purchaseSentAt = 0
  }

  /** Drinks the strongest potion that the player has and can use now. */
  drink(): void {
    const { self } = GameAPI
    if (!self || self.isDead() || !isBelow(UserConst.autoUseHpDrug, UserConst.useHpDrugVPT)) {
      this.stop()
      return
    }
    const potions = potionList()
      .reverse()
      .filter(id => isChosen(id) && hasLevelFor(id))
    const owned = potions.filter(id => getAllItemCountById(id) > 0)
    const readyPotion = owned.find(id => !checkCanUseItem(id))
    const freeSlots = getLeftBagNum()
    if (readyPotion && freeSlots <= FEW_SLOTS && getAllItemCountById(readyPotion) === 1)
      // a full bag only has room for another potion of the same kind
      this.#buy(freeSlots > 0 ? potions : [readyPotion])
    // the server refuses the potion if the player's life has recovered meanwhile, which he needn't read
    if (readyPotion) NetAPI.quietly(() => useItemById(readyPotion))
    else if (!owned.length) this.#buy(potions)
  }

  #buy(wanted: readonly string[]): void {
    const now = ServerTimeUtils.clientTime
    if (now - this.#purchaseSentAt < PURCHASE_TIMEOUT) return
    if (UserConfigManager.getConfigVal<number>(UserConst.autoBuyDrug, 0) !== 1) return
    const today = ServerTimeUtils.getOpenServerDay()
    const potion = wanted.find(id => {
      const goods = shopManager.getShopCfgByItemId(id)
      return goods && (goods.buyDay ?? 0) <= today
    })
    if (!potion) return
    this.#purchaseSentAt = now
    shopManager.quickBuy(potion, () => this.forgetPurchase())
  }
}

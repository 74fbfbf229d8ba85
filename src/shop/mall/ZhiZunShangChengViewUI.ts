import { ActivityPage } from '../../activities/pages/ActivityPage'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Row } from '../../engine/page/View'
import { getItemColor } from '../../items/things/names'
import { getAllItemCountById } from '../../items/things/queries'
import { getItemIcon, getItemName } from '../../items/things/rows'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { ItemPlace } from '../../ui/widgets/ItemPlace'
import type { MallRow } from '../tables'
import type { MallPurchase } from './ZhiZunShopBuyPanelUI'

/** The most purchases at once: each is a request of its own, and the server limits how many may follow each other. */
const AT_ONCE = 99
/** Stands for no limit in the offers' columns. */
const NO_LIMIT = -1

/** The positions of offers in `keptOrder`. */
const [AVAILABLE, USED_UP] = [0, 1]

/** An offer with its state for the player. */
interface Offer {
  row: MallRow
  /** How many may still be bought, and the limit; null without one. */
  limit: readonly [left: number, total: number] | null
  isAffordable: boolean
  buy(): void
}

class OfferRow extends Row<Offer> {
  readonly cell = this.part('cell', ItemPlace)
  readonly txtName = this.label('txtName')
  readonly limit = this.child('limit')
  readonly txtLimit = this.rich('limit/txt')
  readonly iconCost = this.sprite('iconCost')
  readonly txtCost = this.label('txtCost')
  readonly btnBuy = this.button('btnBuy', () => this.data.buy())

  show({ row, limit, isAffordable }: Offer): void {
    const { itemId, count, costItemId, costCount } = row
    this.cell.init({ id: itemId, count }, { showBinded: false })
    this.txtName.text = getItemName(itemId)
    this.txtName.color = getItemColor(itemId)
    this.limit.active = limit !== null
    // without a limit the offer is always available
    const [left, total] = limit ?? [1, 1]
    const color = left > 0 ? COLOR_CONST.GREEN : COLOR_CONST.RED
    this.txtLimit.text = `${HtmlUtils.setColor(left, color)}/${total}`
    void this.iconCost.load(getItemIcon(costItemId))
    this.txtCost.text = costCount
    this.txtCost.mark('good', isAffordable)
    this.txtCost.mark('bad', !isAffordable)
    this.btnBuy.interactable = left > 0
    this.btnBuy.mark('news', left > 0 && isAffordable)
  }
}

/**
 * The offers after a number of mergers. After more than the table plans for, those of the last merger are offered
 * again.
 */
function offersOf(merges: number): MallRow[] {
  const rows = DataManager.getDatas('HefuShangchengCfg') ?? []
  const last = Math.max(...rows.map(({ heFuCount }) => heFuCount))
  return rows.filter(({ heFuCount }) => heFuCount === Math.min(merges, last))
}

/** The page of the supreme mall (至尊商城) on merged servers. */
export default class ZhiZunShangChengView extends ActivityPage {
  readonly iconOwned = this.sprite('iconOwned')
  readonly txtOwned = this.label('txtOwned')
  readonly rows = this.list('rows', OfferRow)
  readonly offers = offersOf(ServerTimeUtils.mergerServerCount)
  /** The item with which everything is paid. */
  readonly coin = this.offers[0]?.costItemId ?? ''

  override onLoad(): void {
    super.onLoad()
    void this.iconOwned.load(getItemIcon(this.coin))
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ITEM_CHANGE, changes => {
      if (changes && this.coin in changes) this.updateRed()
    })
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.net_zslevel in changes) this.updateRed()
    })
  }

  protected drawRows(): void {
    const owned = getAllItemCountById(this.coin)
    const { zsLevel: rebirths } = GameAPI.me
    this.txtOwned.text = owned
    this.rows.data = this.offers
      .filter(row => row.openDay <= this.openday && row.zsLv <= rebirths)
      .filter(row => !this.#wasUsedUp(row))
      .sort((a, b) => a.sort - b.sort)
      .map(row => this.#offer(row, owned))
  }

  /** How many times the player has bought an offer: today if it has a daily limit, or else ever. */
  #bought({ itemId }: MallRow): number {
    return ActiveManager.instance.getSubActiveData(this.data?.id ?? '', itemId)?.count ?? 0
  }

  /**
   * Whether the player had bought as many as he ever may when the page opened. An offer that he uses up now is hidden
   * the next time.
   */
  #wasUsedUp(row: MallRow): boolean {
    const isUsedUp = row.liftCount >= 0 && this.#bought(row) >= row.liftCount
    // `keptOrder` returns the position of the first call until the page is opened again
    return this.keptOrder.positionOf(row.itemId, isUsedUp ? USED_UP : AVAILABLE) === USED_UP
  }

  #offer(row: MallRow, owned: number): Offer {
    const total = row.everyCount === NO_LIMIT ? row.liftCount : row.everyCount
    const left = Math.max(0, total - this.#bought(row))
    return {
      row,
      limit: total === NO_LIMIT ? null : [left, total],
      isAffordable: owned >= row.costCount,
      buy: () => {
        const { itemId, costItemId, costCount } = row
        const purchase: MallPurchase = {
          activityId: this.data?.id ?? '',
          itemId,
          costItemId,
          price: costCount,
          limitNum: total === NO_LIMIT ? AT_ONCE : left,
          callBackData: row,
          callBack: (bought, _reply, result) => this.#onBought(bought, result),
        }
        UIManager.instance?.showOrHidePanel(PANEL_ID.ZhiZunShopBuyPanel, purchase)
      },
    }
  }

  /** Counts a purchase; each request buys the offer once. After a refusal the player has already seen the reason. */
  #onBought(row: MallRow, result: number | undefined): void {
    if (result !== 0) return
    const count = this.#bought(row) + 1
    ActiveManager.instance.updateSubActiveCount(this.data?.id ?? '', row.itemId, count)
    this.updateRed()
  }
}

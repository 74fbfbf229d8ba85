import { DataManager } from '../../config/DataManager'
import { Row } from '../../engine/page/View'
import { getCfgById } from '../../items/things/rows'
import { AuctionManager, type Lot, Purse } from './AuctionManager'
import { LotList } from './LotList'
import type { AuctionKindRow } from './tables'

/** A filter of the list. The one without `classify` shows everything. */
type Kind = AuctionKindRow | { name: string; classify?: undefined }
const EVERYTHING: Kind = { name: '全部' }

class KindTab extends Row<Kind> {
  readonly txt = this.label('txt')
  show({ name }: Kind): void {
    this.txt.text = name
  }
}

interface Params {
  purse?: Purse
  /** Opens the page with the player's own lots. */
  sell(): void
}

/** The page with all lots in one currency. */
export default class AuctionListView extends LotList {
  readonly kinds = this.list('kinds', KindTab)
  readonly btnSell = this.button('btnSell', () => this.#params?.sell())
  #params: Params | undefined
  /** The lots in both currencies. */
  #all: readonly Lot[] = []
  /** The chosen filter. */
  #kind = EVERYTHING

  override onLoad(): void {
    super.onLoad()
    this.kinds.selectedCallBack = (_row, _index, _before, kind = EVERYTHING) => {
      this.#kind = kind
      this.#showMatching()
    }
  }

  override refresh(params?: Params): void {
    this.#params = params
    this.#kind = EVERYTHING
    this.kinds.data = [EVERYTHING, ...(DataManager.getDatas('AuctionRoleCfg') ?? [])]
    this.kinds.select(0)
    super.refresh()
  }
  protected override requestLots(): void {
    AuctionManager.browse(lots => {
      if (!this.isValid) return
      this.#all = lots
      this.#showMatching()
    })
  }

  /** Lists the lots in the page's currency that match the filter. */
  #showMatching(): void {
    const { purse = Purse.GOLD } = this.#params ?? {}
    const { classify } = this.#kind
    const isShown = ({ item }: Lot): boolean => {
      if (!classify) return true
      const itemClass = getCfgById(item?.id ?? '')?.classify
      return itemClass !== undefined && classify.includes(itemClass)
    }
    this.take(this.#all.filter(lot => lot.status === purse && isShown(lot)))
  }
}

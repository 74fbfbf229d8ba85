import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { type TabPage, TabPanel } from '../../ui/panels/TabPanel'
import { Purse } from './AuctionManager'

interface Page extends TabPage {
  purse?: Purse
}

/** The window of the auction house (拍卖行). */
export default class AuctionPanel extends TabPanel<Page> {
  readonly pages = [
    { title: '拍 卖', view: PANEL_ID.AuctionListView, purse: Purse.GOLD },
    { title: '拍 卖', view: PANEL_ID.AuctionListView, purse: Purse.MONEY },
    { title: '拍 卖', view: PANEL_ID.AuctionMyListView },
    { title: '拍 卖', view: PANEL_ID.AuctionSellView },
  ]

  /** Opens the lots for coins first, since most lots are there. */
  protected override firstTab(): number {
    return this.pages.findIndex(({ purse }) => purse === Purse.MONEY)
  }
  protected override paramsOf({ purse }: Page): unknown {
    // the last page has the player's own lots
    return { purse, sell: () => (this.tab.selectIndex = this.pages.length - 1) }
  }
}

import { OfferPage } from '../../activities/pages/OfferPage'
import type { Offer } from '../../activities/pages/OfferRow'
import { ActiveManager } from '../../activities/state/ActiveManager'
import type { SubActiveRow } from '../../activities/tables'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GIFTS, SHOP } from './rules'

const DAY = 86_400_000
/** The bag that one can buy as often as one likes. */
const LAST = `${GIFTS}_5`

/** Gifts of the new year, with lucky bags in them, and the way to where these buy something. */
export default class NYLiBaoView extends OfferPage {
  readonly btnSkip = this.button('btnSkip', () =>
    EventUtils.instance.emit(EventType.SKIP_NEWYEAR_PANEL, SHOP),
  )

  /** On the last day the last bag says that it can be bought without a limit. */
  protected override offerOf(row: SubActiveRow): Offer {
    const isLastDay = ActiveManager.instance.getLeftTime(row.pid) <= DAY
    return { ...super.offerOf(row), ...(isLastDay && row.id === LAST && { note: '不限购' }) }
  }
}

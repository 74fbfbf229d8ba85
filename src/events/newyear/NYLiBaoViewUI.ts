import { OfferPage } from '../../activities/pages/OfferPage'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { SHOP } from './rules'

/** Gifts of the new year, with lucky bags in them, and the way to where these buy something. */
export default class NYLiBaoView extends OfferPage {
  readonly btnSkip = this.button('btnSkip', () =>
    EventUtils.instance.emit(EventType.SKIP_NEWYEAR_PANEL, SHOP),
  )
}

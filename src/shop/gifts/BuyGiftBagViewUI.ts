import { OfferPage } from '../../activities/pages/OfferPage'

/** The bags of the first days after a merge. */
export default class BuyGiftBagView extends OfferPage {}

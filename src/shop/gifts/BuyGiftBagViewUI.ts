import { OfferPage } from '../../activities/pages/OfferPage'

/** The page that sells gift bags in the first days after servers were merged. */
export default class BuyGiftBagView extends OfferPage {}

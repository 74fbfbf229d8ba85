import { OfferPage } from '../../activities/pages/OfferPage'

/** The bags of the days after those. */
export default class ChaoZhiGiftBagView extends OfferPage {}

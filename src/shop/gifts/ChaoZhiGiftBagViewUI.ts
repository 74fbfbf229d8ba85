import { OfferPage } from '../../activities/pages/OfferPage'

/** The page that sells gift bags on a merged server after its first days. */
export default class ChaoZhiGiftBagView extends OfferPage {}

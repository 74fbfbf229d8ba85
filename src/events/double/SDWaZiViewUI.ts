import { FestivalPage } from './FestivalPage'

/** What the stockings of the festival are about. */
export default class SDWaZiView extends FestivalPage {}

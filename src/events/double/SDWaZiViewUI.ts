import { FestivalPage } from './FestivalPage'

/** The page that explains the stockings of the festival. */
export default class SDWaZiView extends FestivalPage {}

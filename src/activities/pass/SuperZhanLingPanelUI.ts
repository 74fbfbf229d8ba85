import { openingPass } from './books'
import { PassPanel } from './PassPanel'

export default class SuperZLPanel extends PassPanel {
  protected readonly book = openingPass
}

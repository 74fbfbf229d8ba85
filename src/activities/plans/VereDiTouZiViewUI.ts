import { ColumnsPage } from './ColumnsPage'
import { investmentsOfGods } from './planKinds'

/** The page of the investment plans of gods and demons. */
export default class VereDiTouZiView extends ColumnsPage {
  protected readonly kind = investmentsOfGods
  /** Unlike on the other pages, the button has no red dot, even if the player can pay. */
  protected override readonly hasDot = false
}

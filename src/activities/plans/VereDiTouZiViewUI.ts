import { ColumnsPage } from './ColumnsPage'
import { investmentsOfGods } from './planKinds'

/** The page of the investment plans of gods and demons. */
export default class VereDiTouZiView extends ColumnsPage {
  protected readonly kind = investmentsOfGods
  protected override readonly hasDot = false
}

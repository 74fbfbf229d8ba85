import { investmentsOfGods } from './books'
import { ColumnsPage } from './ColumnsPage'

export default class VereDiTouZiView extends ColumnsPage {
  protected readonly book = investmentsOfGods
  protected override readonly hasDot = false
}

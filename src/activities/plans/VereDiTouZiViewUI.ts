import { vereDiInvestments } from './books'
import { ColumnsPage } from './ColumnsPage'

export default class VereDiTouZiView extends ColumnsPage {
  protected readonly book = vereDiInvestments
  protected override readonly hasDot = false
}

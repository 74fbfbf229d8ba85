import { ColumnsPage } from './ColumnsPage'
import { investments } from './planKinds'

/** The page of the ordinary investment plans. */
export default class ChaoZhiTouZiView extends ColumnsPage {
  protected readonly kind = investments
}

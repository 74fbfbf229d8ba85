import { investments } from './books'
import { ColumnsPage } from './ColumnsPage'

export default class ChaoZhiTouZiView extends ColumnsPage {
  protected readonly book = investments
}

import { Row } from '../../engine/page/View'
import type { CardRow } from './tables'

/** A grade in the list next to its cards, with a red dot while something can be done for one of them. */
export abstract class GradeRow extends Row<readonly CardRow[]> {
  readonly txt = this.label('txt')
  protected abstract isDue(group: readonly CardRow[]): boolean

  show(group: readonly CardRow[]): void {
    this.txt.text = group[0]?.rankname ?? ''
    this.mark('news', this.isDue(group))
  }
}

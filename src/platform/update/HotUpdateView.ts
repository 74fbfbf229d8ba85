import { ComponentBase } from '../../ui/panels/UIBase'
import { progressText } from './downloadSize'

/** The progress bar of an update. */
export class HotUpdateView extends ComponentBase {
  static override readonly className: string = 'HotUpdateView'

  readonly bar = this.progress('bar')
  readonly amount = this.label('bar/label')

  /** Shows the downloaded bytes. A total of 0 hides the bar, after a failed download. */
  show(loaded: number, total: number): void {
    this.node.active = total > 0
    if (total <= 0) return
    this.bar.value = loaded / total
    this.amount.text = loaded ? progressText(loaded, total) : ''
  }
}

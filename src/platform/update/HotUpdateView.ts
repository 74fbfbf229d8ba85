import { ComponentBase } from '../../ui/panels/UIBase'

const MEGABYTE = 2 ** 20
const megabytes = (bytes: number): string => (bytes / MEGABYTE).toFixed(1)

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
    this.amount.text = loaded ? `${megabytes(loaded)}Mb/${megabytes(total)}Mb` : ''
  }
}

import { Row } from '../../engine/page/View'
import { DropDown } from '../../ui/widgets/DropDown'

class ChoiceRow extends Row<string> {
  readonly txtLabel = this.label('txtLabel')
  readonly imgSelect = this.child('imgSelect')
  /** Whether the option with that index is chosen. */
  isChosen: (index: number) => boolean = () => false

  show(text: string, index: number): void {
    this.txtLabel.text = text
    this.imgSelect.active = this.isChosen(index)
  }
}

/** A button that opens a list of texts below it to choose from. */
export default class ChoiceBox extends DropDown {
  static override readonly className: string = 'ChoiceBox'

  readonly rows = this.list('list', ChoiceRow)
  options: readonly string[] = []
  /** The text of the button while the first option is chosen. It says what the list is about. */
  caption: string | undefined
  /** Runs when the player chooses an option, but not after `choose`. */
  onChoose: ((index: number) => void) | null = null
  #index = 0

  override onLoad(): void {
    super.onLoad()
    this.onOpen = () => {
      this.rows.data = this.options
      // the list makes its rows when it gets its data, so they can learn only now which option is chosen
      for (const [i, row] of this.rows.rows.entries()) {
        row.isChosen = index => index === this.#index
        row.show(this.options[i] ?? '', i)
      }
    }
    this.rows.selectedCallBack = (_row, index) => {
      this.close()
      this.choose(index)
      this.onChoose?.(index)
    }
  }

  get index(): number {
    return this.#index
  }
  choose(index: number): void {
    this.#index = index
    const caption = index === 0 ? this.caption : undefined
    this.btn.text = caption ?? this.options[index] ?? ''
  }
}

import { ComponentBase } from '../panels/UIBase'
import { UiUtils } from '../panels/UiUtils'

/** Buttons to turn pages, with the number of the current page. */
export default class PageNumComp extends ComponentBase {
  static override readonly className: string = 'PageNumComp'

  readonly txtPage = this.label('txtPage')
  /** Called when the player turns a page, not when `curPage` is set. */
  onChangeCallBack: ((page: number) => void) | null = null
  #pages = 1
  #page = 1
  readonly #buttons = {
    btnFirst: () => 1,
    btnLeft: () => this.#page - 1,
    btnRight: () => this.#page + 1,
    btnEnd: () => this.#pages,
  }

  override onLoad(): void {
    for (const [name, page] of Object.entries(this.#buttons))
      UiUtils.onAddEvent(this.child(name), () => this.#turn(page()))
  }

  #turn(page: number): void {
    const before = this.#page
    this.curPage = page
    if (this.#page !== before) this.onChangeCallBack?.(this.#page)
  }

  /** Sets the number of pages. The current page stays, if it still exists. */
  init(pages: number): void {
    this.#pages = Math.max(1, pages)
    this.curPage = this.#page
  }

  /** The current page, starting with 1. */
  get curPage(): number {
    return this.#page
  }
  set curPage(page: number) {
    this.#page = Math.min(this.#pages, Math.max(1, page))
    this.txtPage.text = `${this.#page}/${this.#pages}`
  }
}

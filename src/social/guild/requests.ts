import { Row } from '../../engine/page/View'
import './columns.css'

/** A row with a request by a player or guild: some texts, and one or two buttons. */
export interface Request {
  /** The id of the player or guild, so that a press isn't counted for another row that has moved there. */
  id: string
  texts: readonly (string | number)[]
  yes(): void
  no?(): void
}

/** The texts are shown in the nodes "t0", "t1" and so on. */
export class RequestRow extends Row<Request> {
  readonly texts = this.node.children
    .filter(({ name }) => /^t\d$/.test(name))
    .map(({ name }) => this.label(name))
  readonly btnYes = this.button('btnYes', () => this.data.yes())
  readonly btnNo = this.node.find('btnNo') && this.button('btnNo', () => this.data.no?.())

  show({ texts }: Request): void {
    for (const [i, label] of this.texts.entries()) label.text = texts[i] ?? ''
  }
}

import { Row } from '../../engine/page/View'
import { ComponentBase } from '../../ui/panels/UIBase'
import { onEscape } from './escape'
import { LoginManager, type Notice, noticesOf } from './LoginManager'
import { showMessage } from './showMessage'

class NoticeRow extends Row<Notice> {
  readonly txt = this.label('txt')
  show({ name, icon }: Notice): void {
    this.txt.text = name
    this.mark('news', Boolean(icon))
  }
}

/** The window with the operator's notices (公告). */
export class NoticeBoard extends ComponentBase {
  static override readonly className: string = 'NoticeBoard'

  readonly listNotice = this.list('listNotice', NoticeRow)
  readonly txtTitle = this.label('txtTitle')
  readonly txtNotice = this.rich('txtNotice')
  #notices: Notice[] = []
  /** The number of the last request. Answers to earlier ones are ignored. */
  #lastRequest = 0

  override onLoad(): void {
    this.listNotice.selectedCallBack = (_row, _index, _before, notice) => {
      this.txtTitle.text = notice?.name ?? ''
      this.txtNotice.text = notice?.desc ?? ''
    }
    for (const button of ['btnCloseNotice', 'btnISee']) this.click(button, () => this.#close())
    this.own(onEscape(this.node, () => this.#close()))
  }
  #close(): void {
    this.node.active = false
  }

  /** Opens the window if the operator wants it to open automatically. Shows no error if there are no notices. */
  offer(): void {
    this.#request(false)
  }

  open(): void {
    if (this.#notices.length) this.#show()
    else this.#request(true)
  }

  #request(isPressed: boolean): void {
    const request = ++this.#lastRequest
    LoginManager.instance.reqNotice(({ list, autoOpen }) => {
      if (!this.isValid || request !== this.#lastRequest) return
      this.#notices = noticesOf(list)
      if (this.#notices.length) {
        if (isPressed || autoOpen) this.#show()
      } else if (isPressed) showMessage('获取公告失败!')
    })
  }

  #show(): void {
    this.node.active = true
    this.listNotice.data = this.#notices
    const first = this.#notices.findIndex(notice => notice.isFirstShow)
    this.listNotice.select(Math.max(0, first))
  }
}

import './people.css'
import { GameUtils } from '../../core/GameUtils'
import { Row } from '../../engine/page/View'
import { ComponentBase } from '../../ui/panels/UIBase'

/** A request by another player. */
export interface Request {
  name: string
  lv: number
  familyName: string
  answer: (isGranted: boolean) => void
}

class RequestRow extends Row<Request> {
  readonly txtName = this.label('txtName')
  readonly txtGuild = this.label('txtGuild')
  readonly txtLv = this.label('txtLv')
  readonly agreeBtn = this.button('agreeBtn', () => this.#answer(true))
  readonly refuseBtn = this.button('refuseBtn', () => this.#answer(false))

  show({ name, lv, familyName }: Request): void {
    this.txtName.text = GameUtils.getRealName(name)
    this.txtGuild.text = familyName || '无'
    this.txtLv.text = lv
  }
  #answer(isGranted: boolean): void {
    this.data.answer(isGranted)
  }
}

/** A list of requests by players, each with buttons to accept or refuse, for friends and teams. */
export default class RequestList extends ComponentBase {
  static override readonly className: string = 'RequestList'

  readonly rows = this.list('list', RequestRow)
}

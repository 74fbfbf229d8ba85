import { ACTIVE_STATUS } from '../../config/enums'
import { mark } from '../../engine/page/PageSkin'
import ItemCell from '../../items/cells/ItemCell'
import { ComponentBase } from '../../ui/panels/UIBase'

const { Active_NotGet, Active_CanGet, Active_HasGet, Active_NotBuy } = ACTIVE_STATUS

/** One reward of a level: the free one, or the one for buyers. */
export default class PassTrack extends ComponentBase {
  static override readonly className: string = 'PassTrack'

  readonly item = this.part('item', ItemCell)
  readonly btnGet = this.button('btnGet', () => this.#claim())
  readonly got = this.child('got')
  readonly lock = this.child('lock')
  #claim = () => {}

  /** Shows the item and its status. The button calls `claim`. */
  show([id, count]: readonly [string, number], status: ACTIVE_STATUS, claim: () => void): void {
    this.#claim = claim
    this.item.init({ id, count }, { showBinded: false })
    mark(this.item.node, 'gray', status === Active_NotGet || status === Active_NotBuy)
    this.btnGet.node.active = status === Active_CanGet
    this.got.active = status === Active_HasGet
    this.lock.active = status === Active_NotBuy
  }
}

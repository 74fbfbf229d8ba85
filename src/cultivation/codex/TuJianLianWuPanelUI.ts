import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { getRealItems } from '../../items/things/queries'
import type { Item } from '../../items/things/stock'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { Choice } from './Choice'
import { ChoiceRow } from './ChoiceRow'

const CELLS = 12

/** The items in the bag that can be handed in. */
const materials = (): Item[] =>
  rows('TuJianLianWuCfg').flatMap(({ itemId }) => getRealItems().filter(({ id }) => id === itemId))
/** The experience that a stack gives. */
const expOf = ({ id, count }: Item): number => (DataManager.getData('TuJianLianWuCfg', id)?.exp ?? 0) * count

/** The window where items become experience for the skill that captures souls (炼物). */
export default class TuJianLianWuPanel extends UIPanel {
  readonly bag_list = this.list('bag_list', ChoiceRow)
  readonly txt_exp = this.rich('txt_exp')
  readonly btn_checkall = this.button('btn_checkall', () => {
    this.choice.add(materials())
    this.draw()
  })
  readonly btn_ok = this.button('btn_ok', () => this.#handIn())
  readonly choice = new Choice(materials)

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ITEM_CHANGE, () => this.draw())
    events.addEvent(EventType.ATTR_CHANGE, changes => ATT.sheHunExp in changes && this.draw())
  }
  override refresh(): void {
    this.choice.clear()
    super.refresh()
  }

  override draw(): void {
    const gain = this.choice.items.reduce((sum, item) => sum + expOf(item), 0)
    const entries = this.choice.entries(item => {
      this.choice.tick(item)
      this.draw()
    })
    this.bag_list.setData(entries, { count: CELLS })
    const current = GameAPI.numberOf(ATT.sheHunExp)
    this.txt_exp.text = HtmlUtils.setColor(
      `摄魂经验：${current}<color=#64EA1A> +${gain} </color>`,
      COLOR_CONST.DEFAULT_MAIN,
    )
  }
  #handIn(): void {
    const list = this.choice.items.map(({ realId }) => realId)
    if (list.length) NetAPI.sendMsg(ProtoId.C_879, { list })
    else MsgManager.showErrorText('请先选择炼物')
  }
}

import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST, COST_MONEY_TYPE } from '../../config/enums'
import { langOf } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import type { Label } from '../../engine/page/Label'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { getItemColor } from '../../items/things/names'
import { getItemName } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import NumberStepComp from '../../ui/costs/NumberStepComp'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIBase } from '../../ui/panels/UIBase'
import { PopManager } from '../../ui/questions/PopManager'
import { Choice } from './Choice'
import { ChoiceRow } from './ChoiceRow'
import { TuJianManager } from './TuJianManager'
import type { CardChangeRow } from './tables'

const [ENOUGH, LACKING] = ['#64EA1A', '#ff0202']
/** The list of the player's cards has at least this many cells. */
const CELLS = 15

/** The card to convert into: a chosen one, or a random one. */
type Target = CardChangeRow | 'random'

function writeLevel(label: Label, id: string): void {
  const lv = TuJianManager.getTuJianDataById(id)?.lv ?? 0
  label.text = lv > 0 ? `${lv}级` : '未激活'
  label.color = lv > 0 ? COLOR_CONST.GREEN : COLOR_CONST.RED
}

class TargetRow extends Row<Target> {
  readonly cell = this.part('ItemCell', ItemCell)
  readonly suiji = this.child('suiji')
  readonly txt_name = this.label('txt_name')
  readonly txt_lv = this.label('txt_lv')

  show(target: Target): void {
    const card = target === 'random' ? undefined : target
    this.suiji.active = !card
    this.cell.node.active = card !== undefined
    this.txt_lv.node.active = card !== undefined
    this.txt_name.text = card?.name ?? '随机图鉴'
    this.txt_name.color = card ? getItemColor(card.itemId) : ''
    if (!card) return
    this.cell.init({ id: card.itemId, count: 0 }, { showBinded: false })
    writeLevel(this.txt_lv, card.id)
  }
}

const changeOf = (item?: Item): CardChangeRow | undefined =>
  item && DataManager.getData('TuJianZhuanHuanCfg', item.id)

/** The page that converts cards into other cards of their grade, for charms (转化). */
export default class TujianZhuanHuaView extends UIBase {
  readonly bag_list = this.list('bag_list', ChoiceRow)
  readonly trans_wait = this.part('trans_wait', ItemCell)
  readonly txt_curname = this.label('txt_curname')
  readonly get_item = this.part('get_box/get_item', ItemCell)
  readonly img_suiji = this.child('get_box/img_suiji')
  readonly btn_add = this.child('get_box/btn_add')
  readonly txt_get_name = this.label('get_box/txt_get_name')
  readonly txt_get_lv = this.label('get_box/txt_get_lv')
  readonly txt_tishi = this.child('txt_tishi')
  readonly amount = this.child('amount')
  readonly step_num_add = this.part('amount/step_num_add', NumberStepComp)
  readonly txt_needmoney = this.rich('txt_needmoney')
  readonly btn_wenhao = this.button('btn_wenhao', () => PopManager.openRule(langOf('tjzhuanhua_desc')))
  readonly btn_up = this.button('btn_up', () => this.#change())
  readonly select_node = this.child('select_node')
  readonly select_list = this.list('select_node/select_list', TargetRow)
  readonly btn_select_close = this.button('select_node/btn_select_close', () => {
    this.select_node.active = false
  })
  /** The stack of cards to convert: one of those that can be converted. */
  readonly #source = new Choice(() => TuJianManager.getBagTuJian(true), 1)
  #target: Target | undefined

  override onLoad(): void {
    super.onLoad()
    this.click('get_box', () => this.#offer())
    this.select_list.selectedCallBack = (_row, _index, _before, target) => {
      if (!target) return
      this.#target = target
      this.select_node.active = false
      this.step_num_add.init(this.#source.items[0]?.count ?? 1)
      this.draw()
    }
    this.step_num_add.regiserCallBack(() => this.#showPrice())
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ITEM_CHANGE, () => this.node.running && this.draw())
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.attr_gold in changes || ATT.attr_bind_gold in changes) this.#showPrice()
    })
  }
  override refresh(): void {
    this.#source.clear()
    this.#target = undefined
    this.select_node.active = false
    super.refresh()
  }

  /** Chooses the card to convert, in place of the one chosen before. */
  #choose(item: Item): void {
    const isSame = this.#source.has(item)
    this.#source.clear()
    this.#target = undefined
    if (!isSame) this.#source.tick(item)
    this.draw()
  }
  #offer(): void {
    const change = changeOf(this.#source.items[0])
    if (!change) {
      MsgManager.showErrorText('请选择待转图鉴')
      return
    }
    const cards = change.targetId.flatMap(id => DataManager.getData('TuJianZhuanHuanCfg', id) ?? [])
    this.select_list.data = ['random', ...cards.sort((a, b) => a.index - b.index)]
    // the player may choose the same target again
    this.select_list.selectedId = -1
    this.select_node.active = true
  }

  override draw(): void {
    const [item] = this.#source.items
    if (!item) {
      this.#target = undefined
      this.select_node.active = false
    }
    const entries = this.#source.entries(chosen => this.#choose(chosen))
    this.bag_list.setData(entries, { count: Math.max(CELLS, entries.length) })
    this.trans_wait.init(item && { id: item.id, count: 1 }, { showBinded: false })
    this.txt_curname.text = item ? getItemName(item.id) : '待转图鉴'
    this.txt_curname.color = item ? getItemColor(item.id) : ''

    const card = this.#target === 'random' ? undefined : this.#target
    this.img_suiji.active = this.#target === 'random'
    this.btn_add.active = !this.#target
    this.get_item.node.active = card !== undefined
    if (card) this.get_item.init({ id: card.itemId, count: 1 }, { showBinded: false, isAuto: false })
    this.txt_get_name.text = card?.name ?? (this.#target ? '随机图鉴' : '选择目标')
    this.txt_get_lv.node.active = card !== undefined
    if (card) writeLevel(this.txt_get_lv, card.id)
    this.txt_tishi.active = !this.#target
    this.amount.active = this.#target !== undefined
    // the count of the stack may have changed
    if (item && this.#target) this.step_num_add.max = item.count
    this.#showPrice()
  }

  get #price(): number {
    const change = changeOf(this.#source.items[0])
    const pricePerCard = (this.#target === 'random' ? change?.moneyRandom : change?.money) ?? 0
    return pricePerCard * this.step_num_add.value
  }
  get #owned(): number {
    return GameUtils.getOwnerMoney(COST_MONEY_TYPE.GOLD_ALL)
  }
  #showPrice(): void {
    const price = HtmlUtils.setColor(this.#price, this.#owned >= this.#price ? ENOUGH : LACKING)
    this.txt_needmoney.text = HtmlUtils.setColor(
      this.#target ? `${price}/${this.#owned}` : ' -- / -- ',
      COLOR_CONST.DEFAULT_MAIN,
    )
  }

  #change(): void {
    const [item] = this.#source.items
    if (!item || !this.#target) MsgManager.showErrorText('没有选择转化的目标')
    else if (this.#owned < this.#price) MsgManager.showErrorText('灵符不足')
    else {
      const target = this.#target === 'random' ? '' : this.#target.itemId
      const body = { realId: item.realId, target, count: this.step_num_add.value }
      this.request(ProtoId.C_873, body, () => this.refresh())
    }
  }
}

import { ProtoId } from '../../../protocol/ids'
import { COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import { getItemColor } from '../../items/things/names'
import AttrBaseComp from '../../ui/costs/AttrBaseComp'
import AttrUpIconComp from '../../ui/costs/AttrUpIconComp'
import ItemCostComp from '../../ui/costs/ItemCostComp'
import { UIBase } from '../../ui/panels/UIBase'
import CardFace from './CardFace'
import { GradeRow } from './GradeRow'
import {
  checkTuJianQiangHuaByCfg,
  checkTuJianQiangHuaQuality,
  MOST_STRENGTH,
  TuJianManager,
  totalsOf,
} from './TuJianManager'
import type { CardRow } from './tables'

class StrengthGradeRow extends GradeRow {
  protected isDue = checkTuJianQiangHuaQuality
}

class CardCell extends Row<CardRow> {
  readonly face = this.part('face', CardFace)
  show(card: CardRow): void {
    this.face.show(card)
    this.mark('news', checkTuJianQiangHuaByCfg(card))
  }
}

/** The page that strengthens the player's cards with essence (强化). */
export default class TujianQiangHuaView extends UIBase {
  readonly tab_list = this.list('tab_list', StrengthGradeRow)
  readonly boss_list = this.list('boss_list', CardCell)
  readonly txt_cur_name = this.label('txt_cur_name')
  readonly txt_cur_strength = this.label('txt_cur_strength')
  readonly up_att_list = this.part('up_att_list', AttrUpIconComp)
  readonly txt_cost = this.part('txt_cost', ItemCostComp)
  readonly streng_btn = this.button('streng_btn', () =>
    NetAPI.sendMsg(ProtoId.C_872, { id: this.boss_list.selected?.id ?? '' }),
  )
  readonly max_level = this.child('max_level')
  readonly un_has = this.child('un_has')
  readonly all = this.child('all')
  readonly all_att_list = this.part('all/all_att_list', AttrBaseComp)

  override onLoad(): void {
    super.onLoad()
    this.tab_list.selectedCallBack = (_row, index, before, group) => {
      this.boss_list.data = group ?? []
      // the chosen card stays chosen while the player looks at its grade
      const isSameGrade = index === before
      this.boss_list.select(isSameGrade ? Math.max(0, this.boss_list.selectedId) : 0)
      this.#showTotals()
    }
    this.boss_list.selectedCallBack = (_row, _index, _before, card) => card && this.#show(card)
    const events = EventProxy.create(this.node)
    events.addEvent('TU_JIAN_QIANGHUA_CHANGE', () => this.#drawLevels())
    events.addEvent(EventType.ITEM_CHANGE, () => this.node.running && this.#drawLevels())
  }
  override draw(): void {
    this.tab_list.data = TuJianManager.fifltShowData()
    this.tab_list.restoreSelection()
  }

  #drawLevels(): void {
    this.tab_list.updateAll()
    this.boss_list.updateAll()
    this.#showTotals()
    if (this.boss_list.selected) this.#show(this.boss_list.selected)
  }
  #showTotals(): void {
    const [ids, values] = totalsOf(this.tab_list.selected ?? [], id => TuJianManager.strengthRow(id))
    this.all.active = ids.length > 0
    this.all_att_list.init(ids, values)
  }

  #show({ id, name }: CardRow): void {
    const { lv, slv } = TuJianManager.getTuJianDataById(id) ?? { lv: 0, slv: 0 }
    const [now, next] = [TuJianManager.strengthRow(id, slv), TuJianManager.strengthRow(id, slv + 1)]
    this.txt_cur_name.text = name
    this.txt_cur_name.color = lv
      ? getItemColor(TuJianManager.levelRow(id, lv)?.needItemId ?? id)
      : COLOR_CONST.GRAY
    this.txt_cur_strength.text = `强化+${slv}`
    this.up_att_list.init(now?.magics ?? [], now?.magicsPars ?? [], next?.magics, next?.magicsPars)
    const isTop = slv >= MOST_STRENGTH
    const canGrow = lv > 0 && !isTop
    this.un_has.active = lv === 0
    this.max_level.active = lv > 0 && isTop
    this.streng_btn.node.active = canGrow
    this.txt_cost.node.active = canGrow
    if (now && canGrow) this.txt_cost.init(now.needItemId, now.needItemCount ?? 0, { showAdd: true })
  }
}

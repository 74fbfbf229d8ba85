import { ProtoId } from '../../../protocol/ids'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import NumberStepComp from '../../ui/costs/NumberStepComp'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { ListComp } from '../../ui/widgets/ListComp'
import ItemCell from '../cells/ItemCell'
import { choicesOf } from '../things/boxes'
import { getItemColor } from '../things/names'
import { getItemName, itemRow } from '../things/rows'
import type { Item } from '../things/stock'

interface Choice {
  id: string
  count: number
}
class ChoiceRow extends Row<Choice> {
  readonly item = this.part('item', ItemCell)
  readonly name = this.label('name')
  show(choice: Choice): void {
    this.item.init(choice, { doubleAble: false, showBinded: false, forceShowCount: choice.count > 1 })
    this.item.showBetterIcon(true)
    // its tip takes the click, but a look is a choice as well
    this.item.registerHandler(() => {
      const list = this.node.parent?.getComponent(ListComp)
      if (list) list.selectedId = this.index
    })
    this.name.text = getItemName(choice.id)
    this.name.color = getItemColor(choice.id)
  }
}

/** Boxes of which each gives one thing that the player chooses. */
export default class ChooseItemPop extends UIPanel {
  readonly txtTitle = this.label('txtTitle')
  readonly choices = this.list('list', ChoiceRow)
  readonly count = this.part('count', NumberStepComp)
  readonly btnSure = this.button('btnSure', () => this.#claim())
  selectIndex = -1
  itemInfo: Item | undefined

  override onLoad(): void {
    super.onLoad()
    this.choices.selectedCallBack = (_row, index) => {
      this.selectIndex = index
    }
  }

  override refresh(item?: Item): void {
    const row = item && itemRow(item.id)
    if (!row) {
      this.closeSelf()
      return
    }
    this.itemInfo = item
    this.txtTitle.text = getItemName(item.id)
    this.choices.selectedId = -1
    this.selectIndex = -1
    this.choices.data = choicesOf(row, GameAPI.selfData?.job ?? 0)
    this.count.init(item.count)
  }

  #claim(): void {
    if (!this.itemInfo) return
    if (this.selectIndex < 0) {
      MsgManager.showErrorText('请选择想要的物品或装备')
      return
    }
    const { currentIndexX, currentIndexY } = this.itemInfo
    NetAPI.sendMsg(ProtoId.C_504, {
      ...{ intValue: currentIndexX, intValue2: currentIndexY },
      ...{ intValue3: this.count.value, strValue: String(this.selectIndex) },
    })
    this.closeSelf()
  }
}

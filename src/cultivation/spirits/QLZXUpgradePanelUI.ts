import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { mark } from '../../engine/page/PageSkin'
import ItemCell from '../../items/cells/ItemCell'
import ItemCostComp from '../../ui/costs/ItemCostComp'
import { UIPanel } from '../../ui/panels/UIPanel'
import { EffectUIComp, EndAction } from '../../ui/widgets/EffectUIComp'
import { askStep, canStep, levelOf } from '../growth/growing'
import { heartItem } from './groups'
import { heart } from './track'

/** The effect after a step. */
const FLASH = 24

/** The window that raises the common heart of all spirits (器灵之心). */
export default class QLZXUpgradePanel extends UIPanel {
  readonly cell = this.part('ItemCell', ItemCell)
  readonly txtLv = this.label('txtLv')
  readonly txtCurAttr = this.rich('txtCurAttr')
  readonly inActive = this.child('inActive')
  readonly txtNextAttr = this.rich('txtNextAttr')
  readonly lvmax = this.child('lvmax')
  readonly cost = this.part('cost', ItemCostComp)
  readonly upeffect = this.part('upeffect', EffectUIComp)
  readonly btnUp = this.button('btnUp', () => askStep(heart))

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.QLZX_LEVEL_CHANGE, () => {
      this.upeffect.endAction = EndAction.HIDE
      this.upeffect.play(FLASH, { times: 1 })
      this.draw()
    })
    events.addEvent(EventType.ITEM_CHANGE, () => mark(this.btnUp.node, 'news', canStep(heart)))
  }
  override draw(): void {
    const level = levelOf(heart)
    const now = DataManager.getData('QiLingHeartCfg', level)
    const next = DataManager.getData('QiLingHeartCfg', level + 1)
    this.cell.init({ id: heartItem(level) })
    mark(this.cell.node, 'gray', level === 0)
    // the level that the button leads to
    this.txtLv.text = `等级：${(next ?? now)?.lv ?? 0}级`
    this.txtCurAttr.node.active = level > 0
    this.txtCurAttr.text = now?.desc ?? ''
    this.inActive.active = level === 0
    this.txtNextAttr.node.active = next !== undefined
    this.txtNextAttr.text = next?.desc ?? ''
    this.lvmax.active = !next
    const [id, count] = now?.needItem?.[0] ?? []
    this.cost.node.active = this.btnUp.node.active = next !== undefined
    if (id !== undefined && count !== undefined) this.cost.init(id, count, { format: true, showAdd: true })
    this.btnUp.text = level ? '升 级' : '激 活'
    mark(this.btnUp.node, 'news', canStep(heart))
  }
}

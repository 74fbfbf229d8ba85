import { CmdUtils } from '../../core/CmdUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { Row } from '../../engine/page/View'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { UIBase } from '../../ui/panels/UIBase'
import { FamilyManager } from './FamilyManager'
import { getAllHangHuiActive } from './queries'
import type { FamilyActiveRow } from './tables'

/** The id of the activity with red packets. */
const PACKETS = 'family_red'

class ActiveRow extends Row<FamilyActiveRow> {
  /** The activity's icon. */
  readonly guildup_hongbao = this.sprite('guildup_hongbao')
  readonly txtName = this.label('txtName')
  readonly txtDesc = this.label('txtDesc')
  // one of these texts: unlocked, locked until a guild level, or announced for later
  readonly guildup_jiesuo = this.child('guildup_jiesuo')
  readonly guildup_noJihuo = this.label('guildup_noJihuo')
  readonly guildup_qidai = this.child('guildup_qidai')
  readonly btnGo = this.button('btnGo', () => this.data.cmd && CmdUtils.doCmd(this.data.cmd))

  show({ id, name, desc = '', lv = 0, icon }: FamilyActiveRow): void {
    // activities without an icon are only announced
    const isAnnounced = icon === undefined
    const isLocked = lv > (FamilyManager.getFamilyInfoByKey('lv') ?? 0)
    this.txtName.text = name
    this.txtDesc.text = desc
    this.guildup_hongbao.show({
      icon: icon ?? 'crowned-skull',
      color: !isAnnounced && !isLocked ? '#f2c14e' : '#5c6a6d',
    })
    this.guildup_jiesuo.active = !isAnnounced && !isLocked
    this.guildup_noJihuo.text = !isAnnounced && isLocked ? `行会${lv}级激活` : ''
    this.guildup_qidai.active = isAnnounced
    this.btnGo.node.active = !isAnnounced
    const hasPackets = id === PACKETS && GameAPI.me.bangHui_redBoxPoint === 1
    RedPointManager.showOrHideRed(this.btnGo.node, hasPackets)
  }
}

/** The page with the activities of the guild. */
export default class FamilyActive extends UIBase {
  readonly rows = this.list('list', ActiveRow)

  override onLoad(): void {
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.RED_POINT_CHANGE, ({ id }) => id === RedPointId.banghui_hongbao && this.draw())
    events.addEvent(EventType.FAMILY_LV_CHANGE, () => this.draw())
  }
  override draw(): void {
    this.rows.data = getAllHangHuiActive()
  }
}

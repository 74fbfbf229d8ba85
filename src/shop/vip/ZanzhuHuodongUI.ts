import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { type ComparedLine, MagicManager } from '../../core/MagicManager'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { SPONSORS } from '../../ui/panels/windows'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { Luck, luckyStar, tiers } from './rights'
import { VipManager } from './VipManager'

class AttributeRow extends Row<ComparedLine> {
  readonly caption = this.label('name')
  readonly value = this.label('value')

  show({ name, value, sysColor }: ComparedLine): void {
    this.caption.text = `${name}：`
    this.value.text = value
    if (sysColor) this.caption.color = this.value.color = sysColor
  }
}

/** The window of the title for having all three sponsorships. */
export default class ZanzhuHuodongPanel extends UIPanel {
  readonly effectTitle = this.part('effectTitle', EffectUIComp)
  readonly txtName = this.label('txtName')
  readonly attrList = this.list('attrList', AttributeRow)
  readonly txtDesc = this.rich('txtDesc')
  readonly btnOpenZanZhu = this.button('btnOpenZanZhu', () => UIManager.instance?.showPanel(...SPONSORS))
  readonly btn_get = this.button('btn_get', () => this.#claim())
  readonly imgGeted = this.child('imgGeted')

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.TOVRELXINGYUNXING_UPDATE, () => this.draw())
    const title = DataManager.getData('TitleCfg', luckyStar)
    this.attrList.data = MagicManager.getCompareMagicAttr(title?.magic ?? [], title?.magicPars ?? [])
    this.txtName.text = title?.resId ? '' : (title?.name ?? '')
    if (title?.resId) this.effectTitle.play(title.resId)
  }

  override draw(): void {
    const owned = tiers.filter(tier => VipManager.levelOn(tier) > 0).length
    const color = owned === tiers.length ? COLOR_CONST.GREEN : COLOR_CONST.RED
    const luck = VipManager.attribute(ATT.zanZhuLuckyStatus)
    const isClaimed = luck === Luck.CLAIMED
    this.txtDesc.text = `激活钻石，星耀，王者特权免费激活${HtmlUtils.setColor(`（${owned}/${tiers.length}）`, color)}`
    this.imgGeted.active = isClaimed
    this.btn_get.node.active = !isClaimed
    this.btn_get.interactable = luck === Luck.WAITS
    this.btnOpenZanZhu.node.active = owned < tiers.length
  }

  #claim(): void {
    NetAPI.sendMsgCallBack(ProtoId.C_1084, null, (_reply, result) => {
      if (result !== 0) return
      GameAPI.setPlayerValue(ATT.zanZhuLuckyStatus, Luck.CLAIMED)
      if (this.isValid) this.draw()
    })
  }
}

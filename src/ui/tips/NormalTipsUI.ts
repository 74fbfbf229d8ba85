import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { elementOf } from '../../engine/page/PageSkin'
import { PANEL_ID } from '../panels/PANEL_ID'
import { UIBase } from '../panels/UIBase'

export interface NormalTipsData {
  /** A text, or what to tell about the player: "money", "gold" or "exp". */
  content?: string
  maxWidth?: number
  /** On the phone too, where texts for a mouse don't show. */
  forceShow?: boolean
}

function experience(): string {
  const { level } = GameAPI.me
  const next = DataManager.getData('LevelCfg', level + 1)?.exp
  return format(Lang.exp_tips, level, GameAPI.numberOf(ATT.attr_exp), next || '已满级')
}

/** What changes while the tip is away. */
const own: Record<string, () => string> = {
  money: () => format(Lang.tips_money, GameAPI.me.money, GameAPI.me.bindMoney),
  gold: () => format(Lang.tips_gold, GameAPI.me.gold ?? 0, GameAPI.me.bindGold ?? 0),
  exp: experience,
}

/** A tip that is only text. */
export default class NormalTips extends UIBase {
  readonly txtRich = this.rich('txtRich')
  isShow = false

  override onLoad(): void {
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      if (!this.isShow || touch.isOn(this.node)) return
      EventUtils.instance.emit(EventType.CLOSE_TIPS, PANEL_ID.NormalTips)
    })
  }
  override onEnable(): void {
    this.isShow = true
    if (own[this.#data.content ?? '']) this.updateByDataSource()
  }
  override onDisable(): void {
    this.isShow = false
  }

  get #data(): NormalTipsData {
    const data = this.dataSource
    return typeof data === 'string' ? { content: data } : ((data ?? {}) as NormalTipsData)
  }

  override updateByDataSource(): void {
    super.updateByDataSource()
    const { content = '', maxWidth, forceShow } = this.#data
    const text = typeof this.dataSource === 'string' ? content : (own[content]?.() ?? content)
    this.txtRich.text = HtmlUtils.setColor(text, COLOR_CONST.DEFAULT_MAIN)
    elementOf(this.txtRich.node).style.maxWidth = maxWidth ? `${maxWidth}px` : ''
    this.node.active = Boolean(forceShow) || !ConfigAPI.isMobile
  }
}

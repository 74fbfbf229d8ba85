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

/** The contents of a tip that consists only of text. */
export interface NormalTipsData {
  /** A text, or the name of a value of the player: "money", "gold" or "exp". */
  content?: string
  /** The width from which on the text is wrapped. */
  maxWidth?: number
  /** Whether it is also shown on phones, where tips for a mouse are usually hidden. */
  forceShow?: boolean
}

function experience(): string {
  const { level } = GameAPI.me
  const next = DataManager.getData('LevelCfg', level + 1)?.exp
  return format(Lang.exp_tips, level, GameAPI.numberOf(ATT.attr_exp), next || '已满级')
}

/** Texts about the player's own values. They are updated each time the tip is shown. */
const playerTexts: Record<string, () => string> = {
  money: () => format(Lang.tips_money, GameAPI.me.money, GameAPI.me.bindMoney),
  gold: () => format(Lang.tips_gold, GameAPI.me.gold ?? 0, GameAPI.me.bindGold ?? 0),
  exp: experience,
}

/** A tip that consists only of text. */
export default class NormalTips extends UIBase {
  readonly txtRich = this.rich('txtRich')
  /** Whether the tip is visible. */
  isShow = false

  override onLoad(): void {
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      if (!this.isShow || touch.isOn(this.node)) return
      EventUtils.instance.emit(EventType.CLOSE_TIPS, PANEL_ID.NormalTips)
    })
  }
  override onEnable(): void {
    this.isShow = true
    if (playerTexts[this.#data.content ?? '']) this.updateByDataSource()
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
    // only `content` of an object can be the name of a value; a text is always shown as it is
    const text = typeof this.dataSource === 'string' ? content : (playerTexts[content]?.() ?? content)
    this.txtRich.text = HtmlUtils.setColor(text, COLOR_CONST.DEFAULT_MAIN)
    elementOf(this.txtRich.node).style.maxWidth = maxWidth ? `${maxWidth}px` : ''
    this.node.active = Boolean(forceShow) || !ConfigAPI.isMobile
  }
}

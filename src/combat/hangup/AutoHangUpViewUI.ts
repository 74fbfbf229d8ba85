import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST, RECYCLING_PAGE } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { Row } from '../../engine/page/View'
import { rechargeManager } from '../../needs/rechargeManager'
import { vipManager } from '../../needs/vipManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'
import { chosenMaps, claim, MONTHLY_CARD, type Status, statusOf, timeText } from './hangup'

/** Pages of other windows, by their positions there. */
const SETTINGS_PAGE = { general: '0', protection: '1', drops: '3' }
const DECOMPOSING_PAGE = '1'

type StatusText = readonly [text: string, isGood: boolean]
/** A setting that also applies to offline hunting, and whether it is on. */
interface SettingLine {
  text: string
  status: () => StatusText
  /** The window and page where the player changes the setting. */
  link?: readonly [panel: PANEL_ID, page?: string]
  /** The line is hidden if this window doesn't exist. */
  needs?: PANEL_ID
  /** Whether a red dot reminds the player of the setting. */
  isDue?: () => boolean
}

const onOff = (on: boolean): StatusText => [on ? '开启' : '关闭', on]
const setting = (key: string) => (): StatusText => onOff(UserConfigManager.getConfigVal<number>(key, 0) === 1)

const settingLines: readonly SettingLine[] = [
  {
    text: '残血自动回城',
    status: () => [`低于${Math.trunc(UserConfigManager.getConfigVal(UserConst.useBackVPT, 0))}%`, true],
    link: [PANEL_ID.SettingsPanel, SETTINGS_PAGE.protection],
  },
  {
    text: '自动回收道具',
    status: setting(UserConst.autoRecycle),
    link: [PANEL_ID.BagPanel, RECYCLING_PAGE],
    needs: PANEL_ID.RecyleView,
  },
  {
    text: '自动分解装备',
    status: () => onOff(Boolean(vipManager.checkPermission('AutoDecompose'))),
    link: [PANEL_ID.ComposePanel, DECOMPOSING_PAGE],
    needs: PANEL_ID.ComposePanel,
  },
  // the hunt continues with a full bag, without the loot that has no room
  { text: '背包满自动下线', status: () => ['关闭', true] },
  {
    text: '自动前往挂机地图',
    status: mapsChosen,
    link: [PANEL_ID.AutoMapSetPanel],
    isDue: () => chosenMaps().length === 0,
  },
  {
    text: '自动回城买药',
    status: setting(UserConst.autoBuyDrug),
    link: [PANEL_ID.SettingsPanel, SETTINGS_PAGE.protection],
  },
  { text: '筛选拾取道具', status: () => ['', true], link: [PANEL_ID.SettingsPanel, SETTINGS_PAGE.drops] },
  {
    text: '自动使用经验元宝',
    status: setting(UserConst.autoUseExp),
    link: [PANEL_ID.SettingsPanel, SETTINGS_PAGE.general],
    // the setting needs a VIP right
    needs: PANEL_ID.VipPanel,
  },
]

function mapsChosen(): StatusText {
  const [first, second] = chosenMaps()
  const name = first && (DataManager.getData('MapCfg', first)?.name ?? first)
  return name ? [name + (second ? '...' : ''), true] : onOff(false)
}

class LineRow extends Row<SettingLine> {
  readonly caption = this.label('name')
  readonly status = this.label('status')
  readonly link = this.button('link', () => this.onLink())

  show({ text, status, link, isDue }: SettingLine): void {
    const [currentStatus, isGood] = status()
    this.caption.text = text
    this.status.text = currentStatus
    this.status.color = isGood ? COLOR_CONST.GREEN : COLOR_CONST.RED
    this.link.node.active = link !== undefined
    this.mark('news', isDue?.() ?? false)
  }
  onLink(): void {
    const [panel, page] = this.data.link ?? []
    if (!panel) return
    // without the VIP right, this panel offers the way to the NPC in town who recycles
    if (panel === PANEL_ID.BagPanel && !vipManager.checkPermission('Recycle'))
      UIManager.instance?.showPanel(PANEL_ID.StorageTransformPanel, 'recycle')
    else UIManager.instance?.showPanel(panel, page)
  }
}

/** The button for hunting time: its text, and what it does. */
interface Offer {
  caption: string
  /** Without it the button is disabled. */
  run?: () => void
  /** Whether a red dot marks the button. */
  isDue?: boolean
  /** Whether the button buys the monthly card. */
  isCard?: boolean
}
const buy = () => rechargeManager.sendRechargeById(MONTHLY_CARD)
const offers: Readonly<Record<Status['next'], Offer>> = {
  // each player can claim time once without the card
  try: { caption: '领取时长', run: claim, isDue: true },
  claim: { caption: '领取时长', run: claim, isDue: true },
  claimed: { caption: '已领取' },
  renew: { caption: '立即续费', run: buy, isCard: true },
  buy: { caption: '立即开通', run: buy, isCard: true },
}

/** The page for offline hunting: the settings that apply, and the time that is left. */
export default class AutoHangUpView extends UIBase {
  readonly rows = this.list('rows', LineRow)
  readonly txtDesc = this.rich('txtDesc')
  /** The name of the monthly card, above the button that buys it. */
  readonly word = this.child('word')
  readonly btnGet = this.button('btnGet', () => this.onClickGet())
  readonly btnRule = this.button('btnRule', () => UIManager.instance?.showPanel(PANEL_ID.AutoGuizePanel))

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.SET_CHANGE, () => this.renderList())
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if ([ATT.guajiTimeLingQu, ATT.guajiTime, ATT.guijiday].some(att => att in changes)) this.showBtnText()
    })
  }
  override draw(): void {
    this.renderList()
    this.showBtnText()
  }

  renderList(): void {
    this.rows.data = settingLines.filter(({ needs }) => !needs || hasWindow(needs))
  }

  showBtnText(): void {
    const { caption, run, isDue = false, isCard = false } = offers[statusOf().next]
    this.txtDesc.text = timeText()
    this.btnGet.text = caption
    this.btnGet.interactable = run !== undefined
    this.btnGet.mark('news', isDue)
    this.word.active = isCard
  }
  onClickGet(): void {
    offers[statusOf().next].run?.()
  }
}

import type { ViewPlayerInfo } from '../../../protocol/codec'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { all } from '../../core/rowQueries'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { ItemIndex } from '../../items/things/ItemConst'
import { takeOffEquip } from '../../items/things/moveItems'
import { wornIn } from '../../items/worn/wornSlot'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIPanel } from '../../ui/panels/UIPanel'
import { hasWindow } from '../../ui/panels/windows'
import { TipsManager } from '../../ui/tips/TipsManager'
import { TabComp } from '../../ui/widgets/TabComp'

interface Page {
  title: string
  pid: PANEL_ID
  /** The system that opens the page. Pages without one are never shown. */
  sysId: string
  /** The kind of gear on the page. The page is hidden if the game has no such gear. */
  gear?: ItemIndex
  /** The page is also shown for other players. */
  isPublic?: true
}

/** A tab of the player's own window, or another player and the tab with which his window opens. */
type Params = string | number | { player?: ViewPlayerInfo | null; tab?: number | null } | null | undefined

/** The character window (角色) of the player, or of another player. */
export default class RolePanel extends UIPanel {
  readonly subViews: readonly Page[] = [
    { title: '装备', pid: PANEL_ID.RoleInfoView, sysId: 'so_juese', isPublic: true },
    { title: '属性', pid: PANEL_ID.RoleAttrView, sysId: 'so_juese' },
    { title: '状态', pid: PANEL_ID.RoleStatusView, sysId: 'so_juese' },
    { title: '神装', pid: PANEL_ID.RoleShenZhuangView, sysId: 'so_shenzhuang1', gear: ItemIndex.shenzhuang },
    { title: '圣兽', pid: PANEL_ID.RoleAthleticsView, sysId: '' },
    {
      title: '圣器',
      pid: PANEL_ID.RoleShengQiView,
      sysId: 'so_juese',
      gear: ItemIndex.shengqi,
      isPublic: true,
    },
    { title: '神魔', pid: PANEL_ID.RoleVereDiView, sysId: 'so_veredi', gear: ItemIndex.vereDiEquip },
    {
      title: '盘古',
      pid: PANEL_ID.RolePanGuPagePanel,
      sysId: 'so_pangupage',
      gear: ItemIndex.panguPageEquip,
    },
  ]

  readonly txtName = this.label('txtName')
  readonly tabComp = this.part('tabComp', TabComp)
  readonly subNode = this.child('subNode')
  curSubIndex = -1
  otherPlayer: ViewPlayerInfo | null = null

  override onLoad(): void {
    super.onLoad()
    this.tabComp.onSelectCb = index => this.#show(index)
    EventProxy.create(this.node).addEvent(EventType.MODEL_CLICK_PART, (container, slot, isDoubleClick) =>
      this.#pressModel(container, slot, isDoubleClick),
    )
  }

  override refresh(params?: Params): void {
    this.otherPlayer = (typeof params === 'object' && params?.player) || null
    super.refresh()
    this.tabComp.open(this.#requestedTab(params) ?? this.tabComp.getFirstActiveIndex())
  }
  #requestedTab(params: Params): number | null {
    if (typeof params === 'string' || typeof params === 'number') return Number(params)
    return (params?.player && params.tab) || null
  }
  override draw(): void {
    const name = this.otherPlayer ? this.otherPlayer.eyePlayer?.name : GameAPI.selfName
    this.txtName.text = GameUtils.getRealName(name ?? '')
    for (const [i, page] of this.subViews.entries()) this.tabComp.setToggleActive(i, this.#isOffered(page))
  }

  #isOffered({ pid, sysId, gear, isPublic }: Page): boolean {
    if (!hasWindow(pid) || !sysId || (this.otherPlayer && !isPublic)) return false
    if (gear !== undefined && !all('EquipCfg', { otherIndex: gear }).length) return false
    return this.otherPlayer !== null || SysOpenManager.instance.isOpenById(sysId)
  }

  #show(index: number): void {
    const page = this.subViews[index]
    if (!page) return
    this.curSubIndex = index
    this.showSubUI(page.pid, this.subNode, this.otherPlayer)
  }

  /**
   * Handles presses on the figure itself: one press shows the piece's tooltip, two take it off. Only the figure on the
   * first page, that of the ordinary gear, reacts.
   */
  #pressModel(container: number, slot: number, isDoubleClick = false): void {
    const item = this.curSubIndex === 0 && wornIn([container, slot], this.otherPlayer)
    if (!item) return
    if (!isDoubleClick) TipsManager.showTipsDlg(item)
    else if (!this.otherPlayer) takeOffEquip(item)
  }
}

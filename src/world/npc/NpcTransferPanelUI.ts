import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { Row } from '../../engine/page/View'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { MapManager } from '../map/MapManager'
import type { ChuanSongRow } from '../tables'
import type { NpcPars } from './NpcPanelUI'
import { PlaceRow } from './PlaceRow'

type Group = ChuanSongRow['group']

const mayEnter = (map: string): boolean => GameUtils.getMapJoinConditions(map).isOpen

/** Whether the player fulfils the map's rule about his level or, if there is none, about his rebirths. */
function isHighEnough(map: string): boolean {
  const { mapIntoRules = [], mapIntoRulesPars = [] } = DataManager.getData('MapPublicCfg', map) ?? {}
  for (const [rule, level] of [
    ['checkLv', GameAPI.me.level],
    ['checkZhuanShengLv', GameAPI.getPlayerValue(ATT.net_zslevel)],
  ] as const) {
    const i = mapIntoRules.indexOf(rule)
    if (i >= 0) return (level ?? 0) >= Number(mapIntoRulesPars[i] || 0)
  }
  return true
}

/** The tab of a group of places. */
class TabRow extends Row<ChuanSongRow> {
  readonly txt = this.label('txt')
  show({ mainName }: ChuanSongRow): void {
    this.txt.text = mainName
  }
}

/** A place to which the player can travel. */
class GoalRow extends PlaceRow<ChuanSongRow> {
  show({ mapid }: ChuanSongRow): void {
    const map = DataManager.getData('MapCfg', mapid)
    this.node.active = map !== undefined && isHighEnough(mapid)
    if (map) this.showMap(map, mayEnter(mapid))
  }

  travel(): void {
    // either a transfer, or "n" and the id of a townsperson
    const [first = '', npc = ''] = this.data.transfer
    const world = MapManager.getInstance()
    if (first === 'n') world.fly2Npc(npc)
    else world.flyByTransfer(first, { cmd: 'autofight' })
    UIManager.instance?.closePanel(PANEL_ID.NpcTransferPanel)
  }
}

/** The window of the teleporter: places all over the world, in groups. */
export default class NpcTransferPanel extends UIPanel {
  static override readonly className: string = 'NpcTransferPanel'

  readonly listMap = this.list('listMap', TabRow)
  readonly listCom = this.list('listCom', GoalRow)
  selectIndex = 0
  groups: Group[] = []
  subMap = new Map<Group, ChuanSongRow[]>()
  /** The id of the townsperson who opened the window, if any. */
  #npcId: string | undefined

  override onLoad(): void {
    super.onLoad()
    this.listMap.selectedCallBack = (_tab, index, before) => this.selectTab(index, before)
    EventProxy.create(this.node).addEvent(EventType.NPC_LEAVE_CLOSE, id => {
      if (id === this.#npcId) this.closeSelf()
    })
  }

  override refresh(pars: NpcPars = {}): void {
    this.#npcId = pars?.par2
    super.refresh()
  }
  override draw(): void {
    ;[this.groups, this.subMap] = NpcTransferPanel.getAllNpcTransferData()
    this.listMap.data = this.groups.flatMap(group => this.subMap.get(group)?.[0] ?? [])
    // the same tab counts as a new choice, so that its places are listed again
    this.listMap.selectedId = -1
    this.listMap.selectedId = this.groups.length ? this.selectIndex : -1
  }

  /** Opens a group. Its first row is the tab itself, the others are the places. */
  selectTab(index: number, before: number): void {
    const [tab, ...goals] = this.subMap.get(this.groups[index] ?? -1) ?? []
    // the tab of a group may name a map whose rules count for the whole group
    const rules = tab?.mapid ? GameUtils.getMapJoinConditions(tab.mapid) : undefined
    if (rules && !rules.isOpen) {
      MsgManager.showErrorText(rules.showTxt?.text2 ?? '')
      this.listMap.selectedId = before
      return
    }
    this.selectIndex = index
    this.listCom.data = goals
    this.listCom.updateListLayout()
  }

  /** The groups that the player may see, with their rows in order. */
  static getAllNpcTransferData(): [groups: Group[], rows: Map<Group, ChuanSongRow[]>] {
    const rows = new Map<Group, ChuanSongRow[]>()
    for (const row of DataManager.getDatas('ChuanSongCfg') ?? []) {
      if (row.check && !mayEnter(row.check)) continue
      const group = rows.get(row.group)
      if (group) group.push(row)
      else rows.set(row.group, [row])
    }
    for (const group of rows.values()) group.sort((a, b) => a.index - b.index)
    return [[...rows.keys()], rows]
  }
}

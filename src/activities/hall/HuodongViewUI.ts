import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { CmdUtils } from '../../core/CmdUtils'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { IMG_URL_TYPE, RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { mayFollow } from '../../ui/panels/windows'
import { RewardCell } from '../pages/RewardRow'
import type { GameActivityRow } from '../tables'
import { type Entry, GameStatus, getEnterStr, scheduleOfToday } from './schedule'

const { BTN_NOMAL, BTN_DISENABLE, DEFAULT_MAIN, GREEN } = COLOR_CONST
/** A red that is readable in small letters on a dark background. */
const RED = 'var(--bad)'

/** The texts about the state of a game, and their colours. */
const statusTexts: Record<GameStatus, [text: string, color: string]> = {
  [GameStatus.RUNNING]: ['进行中', GREEN],
  [GameStatus.TO_COME]: ['未开启', RED],
  [GameStatus.OVER]: ['已结束', BTN_DISENABLE],
}

/** Whether the player has the level for a game, and has been reborn often enough. */
function mayEnter({ enterlv = [] }: GameActivityRow): boolean {
  const [level = 0, lives = 0] = enterlv.map(Number)
  return GameAPI.me.level >= level && GameAPI.me.zsLevel >= lives
}

class EntryRow extends Row<Entry> {
  readonly icon = this.sprite('icon')
  readonly txt_name = this.label('txt_name')
  readonly txt_time = this.label('txt_time')
  readonly txt_cdt = this.label('txt_cdt')
  readonly txt_status = this.label('txt_status')

  show({ row, status }: Entry): void {
    const isRunning = status === GameStatus.RUNNING
    void this.icon.load(RemoveLoadUtils.getImgUrl(row.nameIcon ?? '', '.png', IMG_URL_TYPE.ACTIVE_ICON))
    this.txt_name.text = row.name ?? ''
    // only games that are over are grey
    this.txt_name.color = status === GameStatus.OVER ? BTN_DISENABLE : BTN_NOMAL
    this.txt_time.text = row.openTime ?? ''
    this.txt_time.color = isRunning ? '' : RED
    this.txt_cdt.text = getEnterStr(row)
    const enterColor = mayEnter(row) ? GREEN : RED
    this.txt_cdt.color = isRunning ? enterColor : BTN_DISENABLE
    const [text, color] = statusTexts[status]
    this.txt_status.text = text
    this.txt_status.color = color
    this.mark('over', status === GameStatus.OVER)
  }
}

/** The page with today's games and their hours. Its button takes the player to a running game. */
export default class HuoDongView extends UIBase {
  readonly games = this.list('games', EntryRow)
  readonly detail = this.child('detail')
  readonly txt_title = this.label('detail/txt_title')
  readonly txt_time = this.label('detail/txt_time')
  readonly txt_cdt = this.label('detail/txt_cdt')
  readonly txt_npc = this.label('detail/txt_npc')
  readonly txt_desc = this.rich('detail/txt_desc')
  readonly rewards = this.list('detail/rewards', RewardCell)
  readonly btnGo = this.button('detail/btnGo', () => this.onClickGo())
  /** The selected game. */
  curData: Entry | undefined

  override onLoad(): void {
    super.onLoad()
    this.games.selectedCallBack = (_row, _index, _before, entry) => this.selectItem(entry)
  }

  override draw(): void {
    // tells the server that the page was opened; there is no answer to handle
    NetAPI.sendMsg(ProtoId.C_101)
    this.updateActivity()
  }
  updateActivity(): void {
    this.games.data = scheduleOfToday()
    this.games.restoreSelection()
  }

  selectItem(entry: Entry | undefined): void {
    this.curData = entry
    this.detail.active = entry !== undefined
    if (!entry) return
    const { row, status } = entry
    // the command is `['flynpc', npc]` if the player enters through an NPC
    const [command, npc = ''] = row.npcId ?? []
    this.txt_title.text = row.name ?? ''
    this.txt_time.text = row.openTime ?? ''
    this.txt_cdt.text = getEnterStr(row)
    this.txt_npc.text = (command === 'flynpc' && DataManager.getData('NpcCfg', npc)?.name) || '无'
    this.txt_desc.text = HtmlUtils.setColor(row.desc2 ?? '', DEFAULT_MAIN)
    this.rewards.data = (row.fbInfoPanelItems ?? []).map(id => [id, 1])
    this.btnGo.interactable = status === GameStatus.RUNNING
  }

  onClickGo(): void {
    // the window of a running game may not be open to the player yet
    if (!this.curData || !mayFollow(this.curData.row.npcId)) return
    UIManager.instance?.closePanel(PANEL_ID.MijiPanel)
    CmdUtils.doCmd(this.curData.row.npcId)
  }
}

import { CHANNEL_TAG } from '../../config/enums'
import { CmdUtils } from '../../core/CmdUtils'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { whyShut } from '../../core/mapRules'
import { rows } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { ItemManager } from '../../items/things/ItemManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import UIManager from '../../ui/panels/UIManager'
import { TipsManager } from '../../ui/tips/TipsManager'
import { MapManager } from '../../world/map/MapManager'
import { openMenu } from '../menu/openMenu'
import { type PlayerInfo, PlayerMenu } from '../menu/PlayerMenuManager'
import { ChatManager, type ChatRecord } from './ChatManager'
import { ITEM, readThing } from './links'

const { Player, Chat, Add, JoinTeam, blacklist, CopyName } = PlayerMenu
const MENU = [Player, Chat, Add, JoinTeam, blacklist, CopyName]

/** The data of a link in a line. The client itself writes it when it draws the line. */
type Link =
  | { type: 'pos'; id: string; pos: [x: number, y: number] }
  | ({ type: 'role' } & PlayerInfo)
  | { type: 'itemTips'; data: string }
  | { type: 'shenZhuangTips'; data: { realId: string; playerId: string } }
  | { type: 'tv'; data: string }

/** A line of the chat, with a cell for the item that it may contain. Its links don't work on cross-server maps. */
export class ChatItem extends Row<ChatRecord> {
  readonly content = this.rich('content', param => this._onRichClick(param))
  readonly item = this.part('item', ItemCell)

  show(line: ChatRecord): void {
    const { type, msg = '' } = line
    const shownItem = readThing(ITEM.exec(msg)?.[1])
    const isKnown = shownItem !== null && ItemManager.getCfgById(shownItem.id) !== undefined
    this.item.node.active = isKnown
    if (isKnown) this.item.init({ id: shownItem.id }, { showCount: false, showBinded: false })
    // a line without a channel is a plain text; "daver" is the game's word for the dark colour of outlines
    const isPlain = type === undefined && !line.text
    this.content.text = isPlain
      ? `<outline color=daver width=1><color=#fff4e4>${HtmlUtils.escape(msg)}</color></outline>`
      : ChatManager.parseChatData(line)
  }

  _onRichClick(param: string): void {
    if (MapManager.getInstance().checkMapKuafu()) MsgManager.showErrorText('跨服状态无法进行此操作')
    else openLink(JSON.parse(param))
  }
}

/** A line of the chat with the name of its channel. Its links work on every map. */
export class ChatItem2 extends ChatItem {
  readonly typeIcon = this.label('typeIcon')

  override show(line: ChatRecord): void {
    super.show(line)
    const { type = CHANNEL_TAG.ALL } = line
    this.typeIcon.text = CHANNEL_NAMES[type] ?? ''
    this.typeIcon.color = ChatManager.getChatColor(line)
  }
  override _onRichClick(param: string): void {
    openLink(JSON.parse(param))
  }
}

/** Names of the channels, by `CHANNEL_TAG`. Lines with the tag `ALL` come from the system (系统). */
const CHANNEL_NAMES: readonly string[] = ['附近', '世界', '队伍', '行会', '私聊', '系统', '市场', '跨服']

/** Whether players enter a map by the list of events. No way leads there. */
const isEvent = (id: string): boolean =>
  rows('ActiveCfg').some(({ npcId: [word, map] = [] }) => word === 'enter' && map === id)

/** Leads the player to a place: its map, and the cell there. */
function goTo(...place: [map: string, x: string | number, y: string | number]): void {
  const [map] = place
  const world = MapManager.getInstance()
  if (map === GameAPI.curMapId || !isEvent(map)) {
    CmdUtils.doCmd(['goto', place])
    return
  }
  const reason = whyShut(map) || world.canFlyOut()
  if (reason) {
    MsgManager.showErrorText(reason)
    return
  }
  world.enterMap(map, { cmd: 'goto', pars: place })
  UIManager.instance?.showWay()
}

/** Opens what a link leads to. */
function openLink(link: Link): void {
  switch (link.type) {
    case 'pos':
      goTo(link.id, ...link.pos)
      break
    case 'role':
      openMenu(link, MENU)
      break
    case 'itemTips':
      TipsManager.showTipsDlg({ id: link.data })
      break
    case 'shenZhuangTips':
      TipsManager.showTipsByRealId(link.data)
      break
    // the command of an announcement, such as "maplink,m1011,30,40" or one of `CmdUtils`
    case 'tv': {
      const [command, ...params] = link.data.split(',')
      const [map = '', x = '', y = ''] = params
      if (command === 'maplink') goTo(map, x, y)
      else CmdUtils.doCmd([command, ...params])
    }
  }
}

import '../people/people.css'
import { ProtoId } from '../../../protocol/ids'
import { VOCATION_STR } from '../../config/constants'
import { COLOR_CONST, FriendType } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { Row } from '../../engine/page/View'
import { RedPointComp } from '../../hud/redpoints/RedPointComp'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { requestedTab } from '../../ui/panels/TabPanel'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TabComp } from '../../ui/widgets/TabComp'
import { openMenu } from '../menu/openMenu'
import { PlayerMenu } from '../menu/PlayerMenuManager'
import SocialManager from '../people/SocialManager'
import type { Contact } from './contacts'

const { MyFriend, MyEnemy, Blacklist, RecentContacts } = FriendType
const { Player, Chat, Trade, Add, JoinTeam, blacklist, JoinGuild, CopyName } = PlayerMenu

/** The menu of friends and recent contacts. */
const MENU = [Player, Chat, Add, JoinTeam, blacklist, JoinGuild]
/** The lists in the order of their tabs, each with the menu for its players. */
const tabs = [
  { type: RecentContacts, menu: MENU },
  { type: MyFriend, menu: MENU },
  { type: MyEnemy, menu: [Player, Trade, Add, JoinTeam, JoinGuild, CopyName] },
  { type: Blacklist, menu: [Player, blacklist] },
]
/** How many friends a player can have. */
const MAX_FRIENDS = 100

class ContactRow extends Row<Contact> {
  readonly icon = this.sprite('icon')
  readonly txt0 = this.label('txt0')
  readonly txt1 = this.label('txt1')
  readonly txt2 = this.label('txt2')
  readonly txt3 = this.label('txt3')
  readonly txt4 = this.label('txt4')

  show({ name, lv, vocation, familyName, isOnLine }: Contact): void {
    const isOnline = isOnLine === 1
    this.icon.frame = `main_job${vocation}`
    this.txt0.text = GameUtils.getRealName(name)
    this.txt0.color = isOnline ? '#ffff00' : '#dfcaa4'
    this.txt1.text = lv
    this.txt2.text = VOCATION_STR[vocation] ?? ''
    this.txt3.text = familyName || '无'
    this.txt4.text = isOnline ? '在线' : '离线'
    this.txt4.color = isOnline ? '#00ff00' : '#fff5e4'
    this.mark('away', !isOnline)
  }
}

/** The page with friends, enemies, ignored players and recent contacts. */
export default class FriendPanel extends UIPanel {
  static override readonly className: string = 'FriendPanel'

  readonly tabComp = this.part('tabComp', TabComp)
  readonly rows = this.list('listComp', ContactRow)
  readonly friendTotal = this.rich('friendTotal')
  readonly btmDisplay1 = this.child('btmDisplay1')
  readonly btmDisplay2 = this.child('btmDisplay2')
  readonly btmDisplay3 = this.child('btmDisplay3')
  readonly onlineToggle = this.toggle('btmDisplay1/onlineToggle', on => {
    this.isOnlyShowOnline = on
    this.draw()
  })
  readonly onlineTipsToggle = this.toggle('btmDisplay2/onlineTipsToggle', on =>
    UserConfigManager.setConfig(UserConst.friendsOnlineWarning, on ? 1 : 0),
  )
  readonly btnApply = this.button('btmDisplay2/btnApply', () =>
    UIManager.instance?.showPanel(PANEL_ID.FriendApplyPanel),
  )
  readonly dot = this.part('btmDisplay2/btnApply', RedPointComp)
  readonly friendNameEdit = this.edit('btmDisplay3/friendNameEdit')
  readonly searchBtn = this.button('btmDisplay3/searchBtn', () => this.#openSearch())
  readonly addFriend = this.button('btmDisplay3/addFriend', () => this.#openSearch())

  /** The shown list, which isn't the index of its tab. */
  curMenuIndex = MyFriend
  isOnlyShowOnline = false

  override onLoad(): void {
    super.onLoad()
    this.friendNameEdit.onEnter(() => this.#openSearch())
    this.tabComp.onSelectCb = index => {
      this.curMenuIndex = tabs[index]?.type ?? MyFriend
      this.rows.selectedId = -1
      this.draw()
    }
    this.rows.selectedCallBack = (_row, _index, _before, contact) => {
      const { menu = [] } = tabs.find(({ type }) => type === this.curMenuIndex) ?? {}
      if (contact && contact.id !== GameAPI.selfId) openMenu(contact, menu)
    }
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.FRIEND_UPDATE, () => this.draw())
    events.addEvent(EventType.FRIEND_ONLINE, () => this.draw())
    events.addEvent(EventType.FRIEND_APPLY_UPDATE, () => this.draw())
  }

  /** Opens the requested tab, otherwise the last one; at first that of the friends. */
  override refresh(params?: unknown): void {
    const wanted = requestedTab(params)
    this.tabComp.open(wanted in tabs ? wanted : tabs.findIndex(({ type }) => type === this.curMenuIndex))
    // loads the current levels, teams and guilds
    NetAPI.sendMsg(ProtoId.C_439)
  }

  #openSearch(): void {
    const name = this.friendNameEdit.text.trim()
    UIManager.instance?.showOrHidePanel(PANEL_ID.AddFriendPanel, name || undefined)
  }

  override draw(): void {
    const { curMenuIndex: type } = this
    const people = SocialManager.friendDataMap[type]
    const isFiltered = type === RecentContacts && this.isOnlyShowOnline
    this.btmDisplay1.active = type === RecentContacts
    this.btmDisplay2.active = type === MyFriend
    this.btmDisplay3.active = type === MyFriend || type === RecentContacts
    this.btnApply.node.active = SocialManager.getApplyArr().length > 0
    this.onlineTipsToggle.isChecked =
      Number(UserConfigManager.getConfigVal(UserConst.friendsOnlineWarning, 0)) === 1
    const { WHITE, GREEN } = COLOR_CONST
    // counts the players on the shown list, whichever that is
    const caption = HtmlUtils.setColor('好友数：', WHITE)
    this.friendTotal.text = `${caption}${HtmlUtils.setColor(people.length, GREEN)}${HtmlUtils.setColor(`/${MAX_FRIENDS}`, WHITE)}`
    this.rows.data = isFiltered ? people.filter(({ isOnLine }) => isOnLine === 1) : people
  }
}

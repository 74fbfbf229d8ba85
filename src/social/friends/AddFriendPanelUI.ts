import { ProtoId } from '../../../protocol/ids'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIPanel } from '../../ui/panels/UIPanel'
import { openMenu } from '../menu/openMenu'
import { type PlayerInfo, PlayerMenu } from '../menu/PlayerMenuManager'
import SocialManager from '../people/SocialManager'
import { around } from './around'

/** The type of the ranking by level. */
const BY_LEVEL = '11'
/** How many players nearby are shown at once. */
const BATCH = 6
const { Player, Chat, JoinTeam, blacklist, InviteGuild } = PlayerMenu
const MENU = [Player, Chat, JoinTeam, blacklist, InviteGuild]

class StrangerRow extends Row<PlayerInfo> {
  readonly icon = this.sprite('head/icon')
  readonly txtName = this.label('txtName')
  readonly txtLevel = this.label('txtLevel')
  readonly addBtn = this.button('addBtn', () => {
    const player = this.data
    this.addBtn.interactable = false
    SocialManager.addFriend(player.id, isSent => {
      if (!isSent && this.isValid && this.data === player) this.addBtn.interactable = true
    })
  })

  show({ id, name, lv, vocation }: PlayerInfo): void {
    this.icon.frame = vocation === undefined ? '' : `main_job${vocation}`
    this.txtName.text = GameUtils.getRealName(name)
    this.txtLevel.text = lv ?? ''
    this.addBtn.interactable = !SocialManager.getFriendById(id)
  }
}

/** The window for adding friends: by name, or from the players nearby. */
export default class AddFriendPanel extends UIPanel {
  static override readonly className: string = 'AddFriendPanel'

  readonly listComp = this.list('listComp', StrangerRow)
  readonly friendNameEdit = this.edit('friendNameEdit')
  readonly btnSearch = this.button('btnSearch', () => this.#search())
  readonly btnChagne = this.button('btnChagne', () => this.#showNext())

  /** The name with which the window was opened. */
  param = ''
  /** The name of the last search; empty while players nearby are shown. */
  #searchedName = ''
  /** The batch of players nearby that is shown, counted from 0. */
  curP = 0

  override onLoad(): void {
    super.onLoad()
    this.friendNameEdit.onEnter(() => this.#search())
    this.listComp.selectedCallBack = (_row, _index, _before, who) => {
      if (who && who.id !== GameAPI.selfId) openMenu(who, MENU)
    }
    const events = EventProxy.create(this.node)
    events.addEvent(ProtoId.S_440, (result, reply) => {
      if (result === 0) this.listComp.data = reply?.list ?? []
    })
    // these windows would open behind this one
    events.addEvent(EventType.OPEN_UI, id => {
      if (id === PANEL_ID.ChatPanel || id === PANEL_ID.RolePanel) this.closeSelf()
    })
  }

  override refresh(name?: unknown): void {
    this.param = this.#searchedName = typeof name === 'string' ? name : ''
    this.friendNameEdit.text = this.param
    super.refresh()
  }
  override draw(): void {
    this.btnChagne.node.active = !this.param && around().length > 0
    if (this.#searchedName) this.#search(this.#searchedName)
    else if (around().length) this.#showNearby()
    else this.#showBest()
  }

  #search(name = this.friendNameEdit.text.trim()): void {
    if (!name) return
    this.#searchedName = name
    NetAPI.sendMsg(ProtoId.C_440, { name, page: 1 })
  }

  /** Shows the current batch of players nearby, without those who are friends already. */
  #showNearby(): void {
    // some may have left since the player turned to this batch
    const lastBatch = Math.ceil(around().length / BATCH) - 1
    this.curP = Math.min(this.curP, lastBatch)
    const batch = around().slice(this.curP * BATCH, (this.curP + 1) * BATCH)
    this.listComp.data = batch.filter(({ id }) => !SocialManager.getFriendById(id))
    this.btnChagne.interactable = this.#hasMore()
  }
  #hasMore(): boolean {
    return this.curP + 1 < Math.ceil(around().length / BATCH)
  }
  #showNext(): void {
    if (this.param || !this.#hasMore()) return
    this.curP++
    this.#searchedName = ''
    this.#showNearby()
  }

  /** Shows the players with the highest levels of the server, since nobody is nearby. */
  #showBest(): void {
    this.request(ProtoId.C_302, { page: 1, type: BY_LEVEL }, ({ list }) => {
      this.listComp.data = list.filter(({ id }) => id !== GameAPI.selfId && !SocialManager.getFriendById(id))
    })
  }
}

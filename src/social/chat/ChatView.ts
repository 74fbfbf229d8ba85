import { ChannelColor } from '../../config/constants'
import { CHANNEL_TAG } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { isTyping } from '../../engine/page/input'
import { mark } from '../../engine/page/PageSkin'
import { onTouch } from '../../engine/touch'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { TabComp } from '../../ui/widgets/TabComp'
import type { PlayerInfo } from '../menu/PlayerMenuManager'
import { ChatItem } from './ChatItem'
import { ChatManager, type ChatRecord } from './ChatManager'
import { ChoiceTab, Composer } from './Composer'
import { fillLines } from './fillLines'

/** Names of the channels, by `CHANNEL_TAG`. Lines that are written in the tab of all channels go to the world (世界). */
const names = ['附 近', '世 界', '队 伍', '帮 会', '私 聊', '世 界', '市 场', '跨 服']
/** The smallest height of the chat. */
const MIN_HEIGHT = 196
/** Channels whose unread lines are marked. */
const PERSONAL: readonly number[] = [CHANNEL_TAG.GROUP, CHANNEL_TAG.GUILD, CHANNEL_TAG.PRIVATE]
/** The key code of Enter. */
const ENTER = 13

/** The lines of all channels together with those of the system, by time. */
const mixed = (): ChatRecord[] =>
  [...(ChatManager.getChannelData(CHANNEL_TAG.ALL) ?? []), ...ChatManager.sysDatas].sort(
    (a, b) => (a.time ?? 0) - (b.time ?? 0),
  )

/** The chat on the main screen in browsers. Its upper edge can be dragged, and it can be folded. */
export default class ChatView extends UIBase {
  readonly box = this.child('box')
  readonly foldBtn = this.button('foldBtn', () => this.#setOpen(!this.box.active))
  readonly channelMenus = this.part('box/channelMenus', TabComp)
  readonly lines = this.list('box/list', ChatItem)
  readonly channelName = this.label('box/channelName')
  readonly privateTarget = this.label('box/privateTarget')
  readonly inputMsg = this.edit('box/inputMsg')
  // "lualocal" marks the links that are written in this chat, rather than in the chat window
  readonly composer = new Composer(
    this.node,
    { input: this.inputMsg, partner: this.privateTarget },
    'lualocal',
    CHANNEL_TAG.ALL,
  )
  /** The largest height to which the chat can be dragged. */
  highRange = 445
  /** Whether lines have changed since the list was last drawn. */
  #isStale = false
  /** Whether the player has chosen a channel from within the box, and hasn't pressed Enter since. */
  #hasTurned = false
  /** Channels with unread lines, for the marks on their tabs. `ChatManager` counts the lines for the bubble. */
  readonly #unread = new Set<CHANNEL_TAG>()
  /** The channels of the tabs, which are the names of their nodes. */
  readonly #tags = this.channelMenus.node.children.map(({ name }) => Number(name))

  override onLoad(): void {
    super.onLoad()
    this.channelMenus.onSelectCb = index => this.#showChannel(this.#tags[index] ?? CHANNEL_TAG.ALL)
    this.#offerChannels()
    this.changeChannel(CHANNEL_TAG.ALL)

    this.button('box/sendBtn', () => this.sendMsg())
    this.inputMsg.onEnter(text => this.#onEnter(text))
    this.inputMsg.onStart(() => {
      this.#hasTurned = false
    })
    this.button('box/emoBtn', () => this.composer.offer(PANEL_ID.ChatWupinPanel, ChoiceTab.EMOTES))
    this.button('box/itemBtn', () => this.composer.offer(PANEL_ID.ChatWupinPanel, ChoiceTab.ITEMS))
    this.button('box/posBtn', () => this.composer.addPlace())
    this.click('box/privateTarget', () => this.composer.offer(PANEL_ID.ChatTargetPanel))
    this.#makeResizable()

    const events = EventProxy.create(this.node)
    const onChange = () => {
      this.#isStale = true
    }
    events.addEvent(EventType.CHAT_MSG_UPDATE, line => {
      onChange()
      if (line?.type !== undefined && PERSONAL.includes(line.type) && line.chrId !== GameAPI.selfId)
        this.#unread.add(line.type)
    })
    events.addEvent(EventType.CHAT_MSG_DELETE, onChange)
    events.addEvent(EventType.MAP_ENTER, () => this.#offerChannels())
    events.addEvent(EventType.SYSTEM_OPEN, () => this.#offerChannels())
    events.addEvent(EventType.CHAT_SEND_TARGET, who => this.doPrivateChat(who))
    events.addEvent(EventType.KEY_DOWN, code => {
      // the chat window has an input box of its own
      if (code !== ENTER || UIManager.instance?.isOpened(PANEL_ID.ChatPanel)) return
      // a folded chat has no input box, and the typed keys would control the fight
      if (!this.box.active) this.#setOpen(true)
      // players can't write in the market channel
      if (this.composer.channel === CHANNEL_TAG.MARKET) this.changeChannel(CHANNEL_TAG.ALL)
      // focused at once, because on a slow frame the next typed keys would already control the fight
      this.inputMsg.focus()
    })
  }

  /** Sends the line. Enter in an empty box leaves it, so that the keys control the fight again. */
  #onEnter(text: string): void {
    // after choosing a channel the player presses it to write there
    const staysInBox = this.#hasTurned
    this.#hasTurned = false
    if (text.trim()) this.sendMsg()
    else if (!staysInBox) this.inputMsg.blur()
  }

  /** Unfolds the chat, or folds it. */
  #setOpen(isOpen: boolean): void {
    this.box.active = isOpen
    mark(this.foldBtn.node, 'folded', !isOpen)
    this.#fill()
  }

  /**
   * Offers the cross-server channel on cross-server maps, that of players nearby elsewhere, and the market once it is
   * open.
   */
  #offerChannels(): void {
    const isMarketOpen = SysOpenManager.instance.isOpenById('so_baitan')
    this.channelMenus.setToggleActive(this.#tags.indexOf(CHANNEL_TAG.MARKET), isMarketOpen)
    const isCrossServer = NetAPI.isKuaFu()
    const [offered, other] = isCrossServer
      ? [CHANNEL_TAG.CROSS_SERVER, CHANNEL_TAG.CURRENT]
      : [CHANNEL_TAG.CURRENT, CHANNEL_TAG.CROSS_SERVER]
    this.channelMenus.setToggleActive(this.#tags.indexOf(offered), true)
    this.channelMenus.setToggleActive(this.#tags.indexOf(other), false)
    if (this.composer.channel === other) this.changeChannel(CHANNEL_TAG.ALL)
  }

  #makeResizable(): void {
    let heightBefore = MIN_HEIGHT
    const grip = this.child('box/scaleBtnNode')
    this.own(
      onTouch(grip, 'touch-start', () => {
        heightBefore = this.box.measure().height
      }),
    )
    this.own(
      onTouch(grip, 'touch-move', ({ startY, y }) => {
        const dragged = this.box.fromScreen(0, y).y - this.box.fromScreen(0, startY).y
        this.box.height = Math.max(MIN_HEIGHT, Math.min(heightBefore + dragged, this.highRange))
      }),
    )
  }

  /** Redraws the list at most once per frame, however many lines arrive. */
  override update(dt: number): void {
    super.update(dt)
    if (this.#isStale) this.#fill()
  }

  changeChannel(tag: CHANNEL_TAG): void {
    if (this.#tags.includes(tag)) this.channelMenus.open(this.#tags.indexOf(tag))
  }
  #showChannel(tag: CHANNEL_TAG): void {
    this.#hasTurned = isTyping()
    this.composer.leave()
    // a partner is only kept together with an unsent line for him, which `turnTo` restores
    this.composer.target = null
    this.composer.turnTo(tag)
    this.channelName.text = names[tag] ?? ''
    this.channelName.color = ChannelColor[tag] ?? ''
    // only the announcements of stalls appear in the market channel, so "deaf" hides the parts for writing
    const isMarket = tag === CHANNEL_TAG.MARKET
    mark(this.box, 'deaf', isMarket)
    this.lines.emptyText = isMarket ? '摊位上新与售出，都在这里播报' : '还没有人说话'
    const isPrivate = tag === CHANNEL_TAG.PRIVATE
    this.privateTarget.node.active = isPrivate
    if (isPrivate) this.composer.suggestPartner()
    this.#fill({ toEnd: true })
  }

  #fill({ toEnd = false } = {}): void {
    this.#isStale = false
    const { channel } = this.composer
    fillLines(
      this.lines,
      channel === CHANNEL_TAG.ALL ? mixed() : (ChatManager.getChannelData(channel) ?? []),
      { toEnd },
    )
    if (this.box.active) {
      ChatManager.markRead(channel)
      if (channel === CHANNEL_TAG.ALL) this.#unread.clear()
      else this.#unread.delete(channel)
    }
    this.#markUnread()
  }
  #markUnread(): void {
    for (const [i, tab] of this.channelMenus.node.children.entries())
      mark(tab, 'news', this.#unread.has(this.#tags[i] ?? CHANNEL_TAG.ALL))
    mark(this.foldBtn.node, 'unread', this.#unread.size > 0)
  }

  sendMsg(): void {
    this.composer.send()
  }

  doPrivateChat(who: PlayerInfo): void {
    if (this.composer.channel !== CHANNEL_TAG.PRIVATE) this.changeChannel(CHANNEL_TAG.PRIVATE)
    this.composer.choose(who)
  }
}

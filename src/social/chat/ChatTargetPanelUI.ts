import { FriendType } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { Row } from '../../engine/page/View'
import { UIPanel } from '../../ui/panels/UIPanel'
import { around } from '../friends/around'
import type { PlayerInfo } from '../menu/PlayerMenuManager'
import SocialManager from '../people/SocialManager'

/** A player in the list. `from` says why he is there: as a recent contact, a friend, or a player nearby. */
type Choice = PlayerInfo & { sex?: number; from: string }

class PersonRow extends Row<Choice> {
  readonly head = this.sprite('head')
  readonly name = this.label('name')
  readonly from = this.label('from')
  readonly lv = this.label('lv')

  show({ name, lv, vocation = 0, sex = 1, from }: Choice): void {
    this.head.frame = `head_${vocation}_${sex}`
    this.name.text = GameUtils.getRealName(name)
    this.from.text = from
    this.lv.text = lv ? `${lv}级` : ''
  }
}

/** Recent contacts, friends and players nearby, each player once. */
function people(): Choice[] {
  const { friendDataMap } = SocialManager
  const known = (type: FriendType, from: string) => friendDataMap[type].map(person => ({ ...person, from }))
  // defeated players can chat, too
  const near = around({ withDead: true }).map(person => ({ ...person, from: '附近' }))
  const all = [...known(FriendType.RecentContacts, '最近'), ...known(FriendType.MyFriend, '好友'), ...near]
  return all.filter(({ id }, i) => id !== GameAPI.selfId && all.findIndex(person => person.id === id) === i)
}

/** The window for choosing the partner of a private chat. */
export default class ChatTargetPanel extends UIPanel {
  readonly people = this.list('people', PersonRow)

  override onLoad(): void {
    super.onLoad()
    this.people.selectedCallBack = (_row, _index, _before, who) => {
      if (!who) return
      EventUtils.instance.emit(EventType.CHAT_SEND_TARGET, who)
      this.closeSelf()
    }
  }

  override draw(): void {
    this.people.data = people()
  }
}

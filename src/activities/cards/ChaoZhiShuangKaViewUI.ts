import type { Message, WelfareCard } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { EventProxy } from '../../core/EventProxy'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Button } from '../../engine/page/Button'
import { mark } from '../../engine/page/PageSkin'
import { widget } from '../../engine/page/View'
import { PfManger } from '../../platform/channel/PfManger'
import { UIBase } from '../../ui/panels/UIBase'
import { TabComp } from '../../ui/widgets/TabComp'
import type { CardRow } from '../checks/tables'
import CardBox from './CardBox'
import { isOnOffer, WEEK } from './rules'

/** The number of card types. */
const TYPE_COUNT = 4
/** The type of cards on a tab. The newest type, which has the highest number, is on the first one. */
const typeOf = (tabIndex: number): number => TYPE_COUNT - tabIndex

const cardsOfType = (type: number): CardRow[] => rows('ChaoZhiShuangKaCfg').filter(row => row.type === type)
/** Whether a type of cards is sold already. Both of its cards are sold from the same day on. */
function isOpen(type: number): boolean {
  const [first] = cardsOfType(type)
  return first !== undefined && isOnOffer(first, ServerTimeUtils.openServerTime, ServerTimeUtils.getSvrTime())
}

/** The page of the welfare cards. Each tab has two cards of a type: one for a week, and a permanent one. */
export default class ChaoZhiShuangKaView extends UIBase {
  readonly tab = this.part('tab', TabComp)
  readonly boxWeek = this.part('boxWeek', CardBox)
  readonly boxEver = this.part('boxEver', CardBox)
  /** The states of the player's cards from the server's last answer. */
  cards: readonly WelfareCard[] = []

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = index => this.selectTab(index)
    const events = EventProxy.create(this.node)
    const show = (result: number, message?: Message<'WelfareCardResponse'>) =>
      result === 0 && this.#show(message?.list ?? [])
    events.addEvent(ProtoId.S_235, show)
    events.addEvent(ProtoId.S_237, show)
    // after a claim the page asks for the states again, although the answer to the claim has them, too
    events.addEvent(ProtoId.S_236, result => result === 0 && this.#ask())
  }
  override draw(): void {
    for (const [i, tab] of this.tab.node.children.entries()) {
      this.tab.setToggleActive(i, isOpen(typeOf(i)))
      widget(tab, Button).text = cardsOfType(typeOf(i))[0]?.name ?? ''
    }
    // some editions have only the permanent cards
    this.boxWeek.node.active = !PfManger.isDrovan
    this.#ask()
  }
  #ask(): void {
    NetAPI.sendMsg(ProtoId.C_235)
  }

  #show(cards: readonly WelfareCard[]): void {
    this.cards = cards
    const isDue = ({ id, day }: CardRow) =>
      !(PfManger.isDrovan && day === WEEK) && cards.some(card => card.id === id && card.isDue === 1)
    for (const [i, tab] of this.tab.node.children.entries())
      mark(tab, 'news', cardsOfType(typeOf(i)).some(isDue))
    const { selectIndex } = this.tab
    const isShown = selectIndex >= 0 && this.tab.getToggleActive(selectIndex)
    this.tab.open(isShown ? selectIndex : this.tab.getFirstActiveIndex())
  }

  selectTab(index: number): void {
    const [weekCard, permanentCard] = cardsOfType(typeOf(index))
    this.boxWeek.show(PfManger.isDrovan ? undefined : weekCard)
    this.boxEver.show(permanentCard)
    this.#showState(this.boxWeek, weekCard)
    this.#showState(this.boxEver, permanentCard)
  }
  #showState(box: CardBox, row: CardRow | undefined): void {
    const state = this.cards.find(({ id }) => id === row?.id)
    if (state) box.showState(state, () => this.#ask())
  }
}

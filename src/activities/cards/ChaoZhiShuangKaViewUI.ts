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

const TYPE_COUNT = 4

const cardsOfType = (type: number): CardRow[] => rows('ChaoZhiShuangKaCfg').filter(row => row.type === type)
function isOpen(type: number): boolean {
  const [first] = cardsOfType(type)
  return first !== undefined && isOnOffer(first, ServerTimeUtils.openServerTime, ServerTimeUtils.getSvrTime())
}

/** The page of the welfare cards. Each tab has two cards of a type: one for a week, and a permanent one. */
export default class ChaoZhiShuangKaView extends UIBase {
  readonly tab = this.part('tab', TabComp)
  readonly boxWeek = this.part('boxWeek', CardBox)
  readonly boxEver = this.part('boxEver', CardBox)
  cards: readonly WelfareCard[] = []

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = index => this.selectTab(index)
    const events = EventProxy.create(this.node)
    const show = (result: number, message?: Message<'WelfareCardResponse'>) =>
      result === 0 && this.#show(message?.list ?? [])
    events.addEvent(ProtoId.S_235, show)
    events.addEvent(ProtoId.S_237, show)
    events.addEvent(ProtoId.S_236, result => result === 0 && this.#ask())
  }
  override draw(): void {
    // the newest type is first
    for (const [i, tab] of this.tab.node.children.entries()) {
      this.tab.setToggleActive(i, isOpen(TYPE_COUNT - i))
      widget(tab, Button).text = cardsOfType(TYPE_COUNT - i)[0]?.name ?? ''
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
      mark(tab, 'news', cardsOfType(TYPE_COUNT - i).some(isDue))
    const { selectIndex } = this.tab
    const isShown = selectIndex >= 0 && this.tab.getToggleActive(selectIndex)
    this.tab.open(isShown ? selectIndex : this.tab.getFirstActiveIndex())
  }

  selectTab(index: number): void {
    const [first, second] = cardsOfType(TYPE_COUNT - index)
    this.boxWeek.show(PfManger.isDrovan ? undefined : first)
    this.boxEver.show(second)
    for (const { id, day } of [first, second].filter(row => row !== undefined)) {
      const card = this.cards.find(state => state.id === id)
      if (card) (day === WEEK ? this.boxWeek : this.boxEver).showState(card, () => this.#ask())
    }
  }
}

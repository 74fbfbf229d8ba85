import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import type { AttrChanges, Events, ItemChanges } from '../../core/events'
import { features } from '../../core/features'
import { GameUtils } from '../../core/GameUtils'
import { SingleClass } from '../../core/SingleClass'
import type { Node } from '../../engine/Node'
import { mark } from '../../engine/page/PageSkin'
import { ResourceCompManager } from '../../ui/notices/ResourceCompManager'
import { TishengManager } from '../hints/TishengManager'
import { SysOpenManager } from '../systems/SysOpenManager'
import { Batch, Debounce } from './bursts'
import type { RedDot } from './RedDot'
import { RedPointId } from './RedPointId'
import { systemDots } from './systemDots'

/** The kinds of coins that `RedDot.money` stands for. */
const coins = [
  ATT.attr_money,
  ATT.attr_bind_money,
  ATT.attr_gold,
  ATT.attr_bind_gold,
  ATT.attr_honour,
] as const

/** Checks the red dots of all features after changes that matter to them, and reports the results. */
export class RedPointManager extends SingleClass {
  /** The dots of all loaded features. */
  readonly redMap = new Map<RedPointId, RedDot>()
  /** The items that matter to a dot. */
  readonly #items = new Map<RedPointId, ReadonlySet<string>>()
  readonly #events = EventProxy.create()
  // both take the seconds to wait, and the number of changes after which they no longer wait
  readonly #money = new Debounce(
    () => this.checkAll(dot => dot.money),
    DataManager.getGlobalInt('clientRedPointMoneyChangeUpateInterTime'),
    DataManager.getGlobalInt('clientRedPointMoneyChangeForceUpdateTimes'),
  )
  readonly #bag = new Batch(
    () => this.checkAll(dot => dot.bag),
    DataManager.getGlobalInt('clientRedPointItemChangeUpateInterTime'),
    DataManager.getGlobalInt('clientRedPointItemChangeForceUpdateTimes'),
  )

  /** Collects the dots of all loaded features, and checks each of them. */
  initData(): void {
    this.destory()
    for (const dots of features.parts('redDots'))
      for (const [name, dot] of Object.entries(dots))
        if (dot) this.redMap.set(RedPointId[name as keyof typeof RedPointId], dot)
    for (const [id, { items }] of this.redMap)
      if (items) this.#items.set(id, new Set([...items()].map(String)))

    this.#events.addEvent(EventType.ATTR_CHANGE, this.dealAttrChange, this)
    this.#events.addEvent(EventType.ITEM_CHANGE, this.dealItemChange, this)
    for (const change of [EventType.SYSTEM_OPEN, EventType.SYSTEM_CLOSE] as const)
      this.#events.addEvent(change, ({ id: system }) => {
        const dots = RedPointManager.dotsOf(system)
        // `dotsOf` leaves out dots of the system that only show a hint
        this.checkAll((dot, id) => dots.includes(id) || dot.system === system)
      })
    // yesterday's rewards may no longer be available
    this.#events.addEvent(EventType.DAY_UPDATE, () => this.checkAll())
    this.#events.addEvent(EventType.ACTIVE_STATUS_CHANGE, ({ id }) =>
      this.checkRedPointById(RedPointId.huodong, { mainId: id }),
    )
    const watchedEvents = new Set([...this.redMap.values()].flatMap(dot => dot.events ?? []))
    for (const event of watchedEvents)
      this.#events.addEvent<keyof Events>(event, () => this.checkAll(dot => dot.events?.includes(event)))
    this.checkAll()
  }

  /** Forgets all dots and stops listening, at the end and before they are collected again. The misspelled name stays. */
  destory(): void {
    this.#events.removeAllEventListeners()
    this.#money.end()
    this.#bag.end()
    this.redMap.clear()
    this.#items.clear()
  }
  override destroy(): void {
    this.destory()
  }

  // ---- asking ----

  /** Checks a dot, if a feature has it, or with `of` that of one activity. If the check fails, the last result remains. */
  checkRedPointById(id: RedPointId, of?: { mainId: string } | null): void {
    const dot = this.redMap.get(id)
    if (!dot) return
    try {
      const isOpen = !dot.system || SysOpenManager.instance.isOpenById(dot.system)
      const change = { id, isShow: isOpen && dot.isDue(of?.mainId) }
      const hints = { ...(dot.hint && { [dot.hint]: () => true }), ...dot.hints }
      for (const [hint, isUseful] of Object.entries(hints))
        TishengManager.showTisheng(hint, change.isShow && isUseful())
      if (dot.isHintOnly) return
      EventUtils.instance.emit(EventType.RED_POINT_CHANGE, of ? { ...change, param: of.mainId } : change)
    } catch (error) {
      GameUtils.reportError(error)
    }
  }
  /** Checks the dots that `matches` accepts; all of them without it. */
  checkAll(matches: (dot: RedDot, id: RedPointId) => boolean | undefined = () => true): void {
    for (const [id, dot] of this.redMap) {
      if (!matches(dot, id)) continue
      if (dot.activities) for (const mainId of dot.activities) this.checkRedPointById(id, { mainId })
      else this.checkRedPointById(id)
    }
  }

  dealAttrChange(changes: AttrChanges): void {
    if (coins.some(coin => coin in changes)) this.#money.change()
    this.checkAll(dot => dot.attributes?.some(att => att in changes))
  }
  /**
   * Checks the dots after a change of items. Without `changes` all items have been loaded again, and `checkAll` is called
   * as well.
   */
  dealItemChange(changes?: ItemChanges): void {
    this.#bag.change()
    const ids = Object.keys(changes ?? {})
    this.checkAll((_dot, id) => {
      const watched = this.#items.get(id)
      return watched && ids.some(item => watched.has(item))
    })
  }

  /** The dots on the button of a system. */
  static dotsOf(system: string): readonly RedPointId[] {
    const ownDots = features
      .parts('redDots')
      .flatMap(dots => Object.entries(dots))
      .flatMap(([name, dot]) =>
        dot?.system === system && !dot.isHintOnly ? [name as keyof typeof RedPointId] : [],
      )
    return [...new Set([...ownDots, ...(systemDots[system] ?? [])])].map(name => RedPointId[name])
  }

  // ---- dots without a rule ----

  /** Shows or hides a dot that a window controls by itself. By default it is in the upper right corner of the node. */
  static showOrHideRed(node: Node, show: boolean, pos: { x: number; y: number } | null = null): void {
    // a missing dot must not end the work of the window
    GameUtils.attempt(() => {
      const dot = node.find(DOT) ?? (show ? addDot(node, pos) : null)
      if (dot) dot.active = show
    })
  }
}

/** The name of such a dot's node. */
const DOT = 'redpoint'

function addDot(node: Node, pos: { x: number; y: number } | null): Node {
  const dot = ResourceCompManager.createImg('com_red')
  dot.name = DOT
  node.addChild(dot)
  mark(dot, 'dot')
  if (pos) dot.setPosition(pos.x, pos.y)
  else mark(dot, 'corner')
  return dot
}

import { ATT } from '../../config/ATT'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { AttrChanges, ItemChanges } from '../../core/events'
import { features } from '../../core/features'
import { GameAPI } from '../../core/GameAPI'
import { TimeManager } from '../../core/TimeManager'
import type { Disposer } from '../../engine/Emitter'
import { keys } from '../../engine/keys'
import { isVisited } from '../../world/map/mapTravel'
import {
  buildIndex,
  guideData,
  onKey,
  onSystemOpen,
  onTouch,
  reset,
  TICK,
  tick,
  triggerGuildByType,
} from './engine'
import GuideComp from './GuideComp'
import { invitations, updateFuLiBossXieZhu } from './invitations'
import * as offers from './offers'
import { Trigger } from './tables'

/**
 * Shows guides to the player, and reminds him of offers. Other rooms call this class; the files next to it implement
 * most of its functions.
 */
export class GuideManager {
  static readonly #events = EventProxy.create()
  static #timer = 0
  static #stopKeys: Disposer | null = null
  /** The map on which the player died last. */
  static #deathMap = ''

  /** Runs when the main screen has been created. */
  static init(): void {
    GuideManager.destroy()
    buildIndex()
    const events = GuideManager.#events
    events.addEvent(EventType.OPEN_UI, GuideManager.handleShowDlg)
    events.addEvent(EventType.CLOSE_UI, GuideManager.handleClosedDlg)
    events.addEvent(EventType.MAP_ENTER, GuideManager.onEnterMap)
    events.addEvent(EventType.ATTR_CHANGE, GuideManager.dealhuobanChange)
    events.addEvent(EventType.LEVEL_CHANGE, GuideManager.handlePlayerLevelChanged)
    events.addEvent(EventType.SKILL_NEW_ADD, id => triggerGuildByType(Trigger.skill, String(id)))
    events.addEvent(EventType.ITEM_CHANGE, GuideManager.onItems)
    events.addEvent(EventType.SYSTEM_OPEN, onSystemOpen)
    events.addEvent(EventType.CRITTER_DEAD, GuideManager.onDeath)
    events.addEvent(EventType.CRITTER_RELIVE, GuideManager.onRevival)
    events.addEvent(EventType.MOUSE_DOWN_GLOBAL, onTouch)
    GuideManager.#stopKeys = keys.on('down', onKey)
    GuideManager.#timer = TimeManager.doLoop(tick, TICK)
    // the offers need other rooms, which may still be loading
    features.whenLoaded(() => GameAPI.selfData && offers.startOffers())
  }
  static destroy(): void {
    GuideManager.#events.removeAllEventListeners()
    GuideManager.#stopKeys?.()
    TimeManager.clearTimer(GuideManager.#timer)
    reset()
    offers.stopOffers()
  }

  // ---- guides ----

  static readonly guideData = guideData
  static readonly showGuide = GuideComp.showGuide
  static readonly removeGuide = GuideComp.removeGuide
  static readonly checkGuideIsShow = GuideComp.checkGuideIsShow
  static readonly triggerGuildByType = triggerGuildByType

  static handleShowDlg(panel: string): void {
    triggerGuildByType(Trigger.open_dlg, panel)
  }
  static onEnterMap(): void {
    triggerGuildByType(Trigger.mapenter, GameAPI.curMapId)
  }
  static onDeath(id: string): void {
    if (id === GameAPI.selfId) GuideManager.#deathMap = GameAPI.curMapId
  }
  /** Shows no guide after a death in a contest or instance. */
  static onRevival(id: string): void {
    if (id !== GameAPI.selfId || [GameAPI.curMapId, GuideManager.#deathMap].some(isVisited)) return
    triggerGuildByType(Trigger.revived, '')
  }
  static onItems(changes: ItemChanges = {}): void {
    for (const id of Object.keys(changes)) triggerGuildByType(Trigger.item, id)
  }
  /** Shows the guides about spending coins when the player has got some. */
  static dealhuobanChange(changes: AttrChanges): void {
    for (const purse of [ATT.attr_money, ATT.attr_bind_money]) {
      const change = changes[purse]
      if (change && Number(change.newValue) > Number(change.oldValue)) triggerGuildByType(Trigger.money, 1)
    }
  }

  // ---- offers ----

  static readonly onRequestResp = offers.onRequestResp
  static readonly triggerFirstRechargePop = offers.triggerFirstRechargePop
  static readonly triggerRechargePop = offers.triggerRechargePop
  static readonly refreshRechargeBubble = offers.refreshRechargeBubble
  static readonly refreshDoubleRecycleBubble = offers.refreshDoubleRecycleBubble
  static readonly triggerTouZiActiveBubble = offers.triggerTouZiActiveBubble
  static readonly handlePlayerLevelChanged = offers.handlePlayerLevelChanged
  static readonly handleClosedDlg = offers.handleClosedDlg

  // ---- calls for help ----

  static readonly updateFuLiBossXieZhu = updateFuLiBossXieZhu
  static readonly getAssistYaoQingList = () => invitations
}

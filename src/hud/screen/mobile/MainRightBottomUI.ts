import { PickManager } from '../../../combat/picking/PickManager'
import { CellType, QuickBarManager } from '../../../combat/quickbar/QuickBarManager'
import { SkillManager } from '../../../combat/skills/SkillManager'
import { SKILL_MOTONGJIANGLIN, SKILL_NEZHANAOHAI } from '../../../config/constants'
import { AUTO_STATE } from '../../../config/enums'
import { EventProxy } from '../../../core/EventProxy'
import { EventType } from '../../../core/EventType'
import { EventUtils } from '../../../core/EventUtils'
import { GameAPI } from '../../../core/GameAPI'
import { GameUtils } from '../../../core/GameUtils'
import { MyUtils } from '../../../core/MyUtils'
import { loop } from '../../../engine/loop'
import { mark } from '../../../engine/page/PageSkin'
import { prefabs } from '../../../engine/page/prefabs'
import { tishengManager } from '../../../needs/tishengManager'
import { MsgManager } from '../../../ui/notices/MsgManager'
import { PANEL_ID } from '../../../ui/panels/PANEL_ID'
import { UIBase } from '../../../ui/panels/UIBase'
import UIManager from '../../../ui/panels/UIManager'
import { hasWindow } from '../../../ui/panels/windows'
import { MapManager } from '../../../world/map/MapManager'
import { RedPointComp } from '../../redpoints/RedPointComp'
import { SysGrid } from '../../systems/SysGrid'
import { refuseOnCrossServerMap } from '../../systems/systemButtons'
import { isFightingHere, onLifeOrDeath, toggleAutoFight } from '../AutoBox'
import { BagMark } from '../BagMark'
import { placeSkill, showSlot, showSlots } from '../quickCells'
import { TargetButtons } from '../TargetButtons'

/** The position of the skill buttons: visible, or outside of the screen while the systems are shown. */
const IN_VIEW = 0
const OUT_OF_VIEW = 1000

/** The `forceChange` of maps that show the skills; other positive numbers stand for the systems. */
const SHOWS_SKILLS = 2

/** The system of the bag. It has a button of its own here. */
const BAG = 'so_beibao'
/** The hint about the rewards for a first payment. */
const FIRST_PAYMENT = 'so_firstrecharge_new'

/** Seconds for which the systems stay visible at least, even if a fight begins. */
const SHOWN_TIME = 8

/** The number of quick slots. */
const CELLS = 9
/** The index of the last slot, which is reserved for certain skills. Other new skills take a slot before it. */
const RESERVED_SLOT = CELLS - 1

/** The phone's lower right corner: skills and targets, or the buttons of systems instead. */
export default class MainRightBottom extends UIBase {
  static override readonly className: string = 'MainRightBottom'

  readonly nodeSkill = this.child('nodeSkill')
  readonly btn_attack = this.button('nodeSkill/btn_attack', toggleAutoFight)
  readonly attackEffect = this.child('nodeSkill/btn_attack/attackEffect')
  readonly targets = this.part('nodeSkill/nodeTouch', TargetButtons)
  readonly btn_target = this.button('nodeSkill/btn_target', () => this.#toggleTargets())
  readonly btnPick = this.button('nodeSkill/btnPick', () => PickManager.forcePickItem())
  /** An empty node that is active while the list of targets is open. The list itself is in the upper left corner. */
  readonly nodeTarget = this.child('nodeTarget')
  readonly nodeSys = this.part('nodeSys', SysGrid)
  readonly btnChange = this.button('btnChange', () => this.#change())
  readonly iconChange = this.sprite('btnChange/icon')
  readonly mainRedPoint = this.part('btnChange/mainRedPoint', RedPointComp)
  readonly btnBag = this.button('btn_bag', () => UIManager.instance?.showOrHidePanel(PANEL_ID.BagPanel))
  readonly bagRedPoint = this.part('btn_bag/bagRedPoint', RedPointComp)
  readonly btnRole = this.button('btn_role', () => UIManager.instance?.showOrHidePanel(PANEL_ID.RolePanel))
  readonly btn_tisheng = this.button('btn_tisheng', () => this.#toggleHints())
  readonly tiShengComp = this.child('tiShengComp')

  /** Seconds for which the systems have been visible. */
  #shownTime = 0

  override onLoad(): void {
    super.onLoad()
    this.node.addComponent(BagMark)
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.AUTO_ROAD, this.onAutoChange, this)
    onLifeOrDeath(events, () => {
      this.attackEffect.active = isFightingHere()
    })
    events.addEvent(EventType.SKILL_NEW_ADD, this.onGetNewSkill, this)
    events.addEvent(EventType.REFRESH_QUICKCELL, this.initQuickBarCell, this)
    events.addEvent(EventType.TISHENG_LIST_CHANGE, this.dealTisheng, this)
    events.addEvent(EventType.MAP_WILL_CHANGE, this.onMapChange, this)
    events.addEvent(EventType.CHANGE_TARGET_LIST, shown => {
      this.nodeTarget.active = Boolean(shown)
    })

    // a button without a window behind it is hidden
    this.btn_target.node.active = prefabs.has('mainui/mobile/TargetList')
    this.onAutoChange(GameAPI.me.isAutoFighting ? AUTO_STATE.autoFight : AUTO_STATE.default)
    this.nodeSys.fill(this.mainRedPoint)
    this.mainRedPoint.forceRefreshList()
    this.bagRedPoint.followSystem(BAG)
    this.#showPad()
    this.onMapChange()
    this.initQuickBarCell()
  }

  // ---- skills or systems ----

  /** Whether the player is in a cross-server arena, where only skills can be used. */
  get #isInArena(): boolean {
    return MapManager.getInstance().isKuaFuMap()
  }

  /** Switches between skills and systems. */
  #change(): void {
    if (this.#isInArena) {
      // the text says that this can't be done on the current map
      MsgManager.showError('e_public_2')
      return
    }
    this.nodeSkill.x = this.nodeSkill.x === OUT_OF_VIEW ? IN_VIEW : OUT_OF_VIEW
    this.#showPad()
  }

  override update(dt: number): void {
    super.update(dt)
    // `dt` is limited, and so too short after a long frame
    this.#shownTime += loop.passed
  }
  /** Shows the skills again when a fight begins, unless the player has opened the systems only just now. */
  #returnToFight(): void {
    if (this.nodeSkill.x !== OUT_OF_VIEW || this.#shownTime < SHOWN_TIME || UIManager.instance?.isBusy) return
    this.nodeSkill.x = IN_VIEW
    this.#showPad()
  }

  /** Updates the corner after the skills have moved in or out of view. */
  #showPad(): void {
    this.#shownTime = 0
    const isInView = this.nodeSkill.x === IN_VIEW
    MyUtils.setAllEnable(this.nodeSkill, isInView)
    this.nodeSys.node.active = !isInView
    // windows that open by themselves then leave the systems visible
    if (UIManager.instance) mark(UIManager.instance.node, 'features-open', !isInView)
    this.mainRedPoint.node.active = isInView
    this.iconChange.frame = isInView ? 'main_openSys' : 'main_closeSys'
  }

  /** Shows the skills or the systems, if the new map prefers one of them. */
  onMapChange(): void {
    const wanted = GameUtils.showSkillOrMenu()
    if (wanted > 0) {
      this.nodeSkill.x = wanted === SHOWS_SKILLS ? IN_VIEW : OUT_OF_VIEW
      this.#showPad()
    }
    this.btnBag.node.active = !this.#isInArena && hasWindow(PANEL_ID.BagPanel)
    this.btnRole.node.active = !this.#isInArena && hasWindow(PANEL_ID.RolePanel)
    this.dealTisheng()
  }

  // ---- hints about improvements ----

  /** Shows the button of the hints. The offer of a first payment isn't a reason for it on its own. */
  dealTisheng(): void {
    const hints = tishengManager.hints()
    const isOnlyOffer = hints.length === 1 && hints[0] === FIRST_PAYMENT
    this.btn_tisheng.node.active = hints.length > 0 && !isOnlyOffer && !this.#isInArena
  }
  #toggleHints(): void {
    const list = this.tiShengComp
    if (!list.active && (!tishengManager.hints().length || refuseOnCrossServerMap())) return
    list.active = !list.active
    // this panel would cover the hints
    if (list.active) UIManager.instance?.closePanel(PANEL_ID.BagFullPanelUI)
  }

  // ---- the quick bar ----

  initQuickBarCell(): void {
    showSlots(this.nodeSkill, { count: CELLS })
    if (SkillManager.getSkill(SKILL_NEZHANAOHAI)) this.#showInOtherSlot()
  }

  onGetNewSkill(id: string): void {
    if (Number(id) === SKILL_NEZHANAOHAI) {
      this.#showInOtherSlot()
      return
    }
    const defaultSlot = SkillManager.getSkillCfgByPrefix(id)?.setting
    const currentSlot = QuickBarManager.getQuickIndexById(id)
    // a skill that the player has put into the last slot himself needs no other one
    const mayTakeLast = defaultSlot === RESERVED_SLOT || currentSlot === RESERVED_SLOT
    const usableSlots = mayTakeLast ? CELLS : RESERVED_SLOT
    placeSkill(this.nodeSkill, id, usableSlots)
  }
  /** Shows the skill 哪吒闹海, unless it has a slot, in that of 魔童降临. That slot still belongs to the other skill. */
  #showInOtherSlot(): void {
    const id = SKILL_NEZHANAOHAI
    const index = QuickBarManager.getQuickIndexById(SKILL_MOTONGJIANGLIN)
    if (index >= 0 && QuickBarManager.getQuickIndexById(id) < 0)
      showSlot(this.nodeSkill, index, { entry: { index, type: CellType.SKILL_CELL, id } })
  }

  // ---- fighting ----

  /** Lights the attack button while the player fights automatically, and shows the skills when he begins to. */
  onAutoChange(state: AUTO_STATE): void {
    // a fight may have been interrupted by a walk or by something to collect
    const mayContinue = state === AUTO_STATE.autoMoveEnd || state === AUTO_STATE.collectEnd
    const begins = state === AUTO_STATE.autoFight && !GameAPI.self?.isDead()
    this.attackEffect.active = begins || (mayContinue && isFightingHere())
    if (begins) this.#returnToFight()
  }

  #toggleTargets(): void {
    EventUtils.instance.emit(EventType.CHANGE_TARGET_LIST, this.nodeTarget.active ? 0 : 1)
  }
}

import { baseIdOf } from '../../combat/skills/ids'
import { SkillControl } from '../../combat/skills/SkillControl'
import { CmdUtils } from '../../core/CmdUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { ItemChanges } from '../../core/events'
import { GameAPI } from '../../core/GameAPI'
import { ItemConst } from '../../items/things/ItemConst'
import { ItemManager } from '../../items/things/ItemManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'
import { MapScene } from '../../world/map/MapScene'
import type { SkillRecord } from '../../world/player/SelfData'
import { SysOpenManager } from '../systems/SysOpenManager'
import { DesktopArea } from '../systems/systemButtons'
import { isFightingHere, onLifeOrDeath, toggleAutoFight } from './AutoBox'
import { addNameTip } from './buttonTips'
import { mayUseConsole } from './Clock'
import { cheer, mayCheer } from './cheering'
import { MenuButtons } from './MenuButtons'
import { flyExperience } from './mobile/flyingIcons'
import { copyPhoneItems, placeItem, placeSkill, showSlots } from './quickCells'

declare module '../../core/events' {
  interface Events {
    /**
     * Locks the player's skills: he can't press them, and automatic fights use the one of these with the lowest id.
     * Without any, the lock ends. No feature emits this event now.
     */
    SKILL_LOCKBYVALUE: [skills?: readonly Pick<SkillRecord, 'id'>[]]
  }
}

/** The area at the lower edge of the view that the bar covers, in map pixels. */
const COVERED_AREA = { width: 1000, height: 150 }
/** The opacity of the bar: usually, and while the player is behind it. */
const OPAQUE = 255
const FAINT = 110

/** The number of quick slots, and of the first ones, which are meant for skills. */
const CELLS = 12
const SKILLS = 6
const SLOTS = { count: CELLS, skills: SKILLS }
/** The slots that take over the items of the phone's bar. Phones show the slots before these as skill buttons. */
const ONLY_FOR_ITEMS = { from: 9, to: CELLS }
/** The talisman that reduces damage. It takes a free slot when the player finds it. */
const TALISMAN = ItemConst.QUICK_ITEM4
/** The key for automatic fighting. */
const HANG_UP_KEY = 'Z'
/** Free slots at which the bag counts as almost full. */
const FEW_FREE = 5

/** Buttons with fixed places next to the quick slots: their panel, the system that must be open, and the tab. */
const fixedButtons: Record<string, readonly [panel: PANEL_ID, system: string, tab?: number]> = {
  btn_friend: [PANEL_ID.FriendPanel, 'so_haoyou'],
  btn_zhuansheng: [PANEL_ID.ZhuanShengPanel, 'so_zhuansheng'],
  btn_set: [PANEL_ID.SettingsPanel, 'so_shezhi', 0],
}

/** The bar at the bottom of the desktop: health, quick slots, automatic fighting, and the buttons of systems. */
export default class MainCenterBottom extends UIBase {
  static override readonly className: string = 'MainCenterBottom'

  readonly btn_guaji = this.button('btn_guaji', toggleAutoFight)
  readonly autoFightEffect = this.child('btn_guaji/autoFightEffect')
  /** The place for the list of targets, which is added by a later room. */
  readonly targetListNode = this.child('targetListNode')
  /** Shows or hides the list of targets. */
  readonly btn_attack = this.button('btn_attack', () => {
    this.targetListNode.active = !this.targetListNode.active
  })
  /** Opens the console of game masters. On phones the button of this name shows hints about improvements. */
  readonly btn_tisheng = this.button('btn_tisheng', () => UIManager.instance?.showPanel(PANEL_ID.GmPanel))
  readonly btn_guwu = this.button('btn_guwu', cheer)
  readonly bagFull = this.child('bagFull')
  readonly menu = new MenuButtons(this.node, {
    [DesktopArea.BAR_LEFT]: this.child('boxBtn0'),
    [DesktopArea.BAR_RIGHT]: this.child('boxBtn1'),
  })

  override onLoad(): void {
    super.onLoad()
    for (const [name, [panel, system, tab]] of Object.entries(fixedButtons))
      addNameTip(this.button(name, () => UIManager.instance?.showOrHidePanel(panel, tab)).node, { system })
    addNameTip(this.btn_attack.node)
    addNameTip(this.btn_tisheng.node)
    addNameTip(this.btn_guaji.node, { key: HANG_UP_KEY })
    this.click('bagFull', recycle)
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.KEY_DOWN, code => {
      if (String.fromCharCode(code) === HANG_UP_KEY) toggleAutoFight()
    })
    events.addEvent(EventType.AUTO_ROAD, () => this.#showFight())
    onLifeOrDeath(events, () => this.#showFight())
    events.addEvent(EventType.SYSTEM_OPEN, () => this.#showFixed())
    events.addEvent(EventType.MAP_ENTER, () => this.#showFixed())
    events.addEvent(EventType.REFRESH_QUICKCELL, () => showSlots(this.node, SLOTS))
    events.addEvent(EventType.SKILL_NEW_ADD, skill => placeSkill(this.node, skill, CELLS))
    events.addEvent(EventType.SKILL_LOCKBYVALUE, this.onSkillLock, this)
    events.addEvent(EventType.ITEM_CHANGE, changes => this.onItemChange(changes))
    events.addEvent(EventType.PLAY_EXP_ANIMATION, gained =>
      flyExperience(gained, this.child('ExpBar/bar/expCircle'), this.uid),
    )
    showSlots(this.node, SLOTS)
    copyPhoneItems(this.node, ONLY_FOR_ITEMS)
    this.#showFixed()
    this.onItemChange()
  }

  /** Makes the bar transparent while the player is behind it. */
  override update(): void {
    const { self } = GameAPI
    const { instance: scene } = MapScene
    if (!self || !scene) return
    const { x, y } = scene.getCameraPos()
    const edge = y - (scene.sceneCamera?.orthoHeight ?? 0)
    const isBehind =
      self.node.y < edge + COVERED_AREA.height && Math.abs(self.node.x - x) < COVERED_AREA.width / 2
    this.node.opacity = isBehind ? FAINT : OPAQUE
  }

  #showFight(): void {
    this.autoFightEffect.active = isFightingHere()
  }

  #showFixed(): void {
    for (const [name, [panel, system]] of Object.entries(fixedButtons))
      this.child(name).active = hasWindow(panel) && SysOpenManager.instance.isOpenById(system)
    this.btn_attack.node.active = this.targetListNode.children.length > 0
    this.btn_tisheng.node.active = mayUseConsole()
    this.btn_guwu.node.active = mayCheer()
  }

  onItemChange(changes?: ItemChanges): void {
    this.bagFull.active = ItemManager.getLeftBagNum() <= FEW_FREE
    if (changes && TALISMAN in changes) placeItem(this.node, TALISMAN, { from: SKILLS, to: CELLS })
  }

  /** Locks or unlocks the player's skills. While they are locked, the one with the lowest id is the ordinary attack. */
  onSkillLock(skills: readonly Pick<SkillRecord, 'id'>[] = []): void {
    SkillControl.skillLock = skills.length > 0
    const ids = skills.map(({ id }) => Number(baseIdOf(id)))
    SkillControl.setPublicSkill(ids.length ? Math.min(...ids) : undefined)
  }
}

/** Opens the window for recycling or, if it doesn't exist yet, the bag. */
function recycle(): void {
  if (hasWindow(PANEL_ID.RecyleView)) CmdUtils.openRecycleDlg()
  else UIManager.instance?.showPanel(PANEL_ID.BagPanel)
}

import { UserConst } from '../../config/UserConst'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import type { Node } from '../../engine/Node'
import { Toggle } from '../../engine/page/Toggle'
import { Row, widget } from '../../engine/page/View'
import { onTouch } from '../../engine/touch'
import { type Tween, tween } from '../../engine/tween'
import { ComponentBase } from '../../ui/panels/UIBase'
import { hasRareBosses } from '../../ui/settings/rareBosses'

/** Something on the map that the player can hide. */
interface Shield {
  text: string
  key: string
  /** Set if a click on the button hides it. */
  isUsual?: boolean
}

const shields: readonly Shield[] = [
  { text: '屏蔽称号', key: UserConst.shieldTitle },
  { text: '屏蔽神威', key: UserConst.shieldFenghao },
  { text: '屏蔽魂环', key: UserConst.shieldHunhuan },
  { text: '屏蔽光环', key: UserConst.shieldGuanHuan },
  { text: '屏蔽翅膀', key: UserConst.shieldWing },
  { text: '屏蔽召唤物', key: UserConst.blockSummoner, isUsual: true },
  { text: '屏蔽拾取宠物', key: UserConst.blockPickPet, isUsual: true },
  { text: '屏蔽玩家', key: UserConst.blockPlayer },
  { text: '屏蔽己方玩家', key: UserConst.blockPKFriend, isUsual: true },
  { text: '屏蔽特效', key: UserConst.blockSkillEffect, isUsual: true },
  { text: '屏蔽首领', key: UserConst.blockBoss, isUsual: true },
  { text: '屏蔽稀有首领', key: UserConst.blockRareBoss, isUsual: true },
]
/** Seconds in which the mouse can move from the button to the box before it closes. */
const CLOSING_DELAY = 0.3
const isOn = ({ key }: Shield): boolean => UserConfigManager.getConfigVal(key, 0) === 1

/** Hides or shows several things. `SET_CHANGE` reports each of them. */
function switchAll(list: readonly Shield[], on: boolean): void {
  for (const { key } of list) UserConfigManager.setConfig(key, on ? 1 : 0)
}

/** Shows everything. It also ends automatic hiding, which affects things that aren't in the box, such as clothes. */
function showAll(): void {
  UserConfigManager.setConfig(UserConst.autoBlocking, 0)
  switchAll(shields, false)
}

class ShieldRow extends Row<Shield> {
  readonly txt = this.label('txt')
  readonly check = widget(this.node, Toggle)

  override onLoad(): void {
    this.check.onChange(on => switchAll([this.data], on))
  }
  show(shield: Shield): void {
    this.txt.text = shield.text
    this.check.isChecked = isOn(shield)
  }
}

/**
 * Hides things on the map, so that fights are easier to see: a button for the usual ones, and a box with all of them.
 */
export class ShieldBox extends ComponentBase {
  static override readonly className: string = 'ShieldBox'

  readonly btnShield = this.toggle('btnShield', () => this.#flip())
  readonly shieldBoxNode = this.child('shieldBoxNode')
  readonly topShieldItem = this.toggle('shieldBoxNode/topShieldItem', on =>
    on ? switchAll(shields, true) : showAll(),
  )
  readonly rows = this.list('shieldBoxNode/shieldLayoutNode', ShieldRow)
  #closeTimer: Tween<Node> | null = null
  /** The things that the box lists. It leaves out rare bosses if the game has none. */
  readonly #available = shields.filter(({ key }) => key !== UserConst.blockRareBoss || hasRareBosses())

  override onLoad(): void {
    super.onLoad()
    const box = this.shieldBoxNode
    const button = this.btnShield.node
    for (const part of [button, box]) this.own(onTouch(part, 'pointer-enter', () => this.#open(true)))
    // the box also closes if the mouse only passes over the button
    this.own(
      onTouch(button, 'pointer-leave', () => {
        this.#closeTimer = tween(this.node)
          .delay(CLOSING_DELAY)
          .call(() => this.#open(false))
          .start()
      }),
    )
    this.own(onTouch(box, 'pointer-leave', () => this.#open(false)))
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      if (!touch.isOn(box) && !touch.isOn(button)) this.#open(false)
    })
    events.addEvent(EventType.SET_CHANGE, key => {
      if (shields.some(shield => shield.key === key)) this.#draw()
    })
    this.#draw()
  }

  #open(on: boolean): void {
    this.#closeTimer?.stop()
    this.shieldBoxNode.active = on
  }

  #draw(): void {
    this.rows.data = this.#available
    this.topShieldItem.isChecked = this.#available.every(isOn)
    this.btnShield.isChecked = this.#available.some(isOn)
  }

  /** Shows everything if anything is hidden; otherwise hides the usual things. */
  #flip(): void {
    if (this.#available.some(isOn)) showAll()
    else
      switchAll(
        shields.filter(({ isUsual }) => isUsual),
        true,
      )
    this.#draw()
  }
}

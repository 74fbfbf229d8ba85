import { DataManager } from '../../config/DataManager'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { Node } from '../../engine/Node'
import { targetOf } from '../../tasks/guide/targets'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { BUBBLE, hasPaid } from './firstDays'

/** Seconds in which one has read it. */
const READ = 4
/** Seconds without a touch until it goes by itself, as while one watches an automatic fight. */
const STAYS = 12

/** In design units: where the bubble begins from its tip, how wide it is, and how far the player's figure reaches. */
const begins = { aside: -262, under: -150, ahead: -38 }
const WIDE = 300
const HERO = 90

/** The middle of the screen belongs to the player; on the phone what stands under the map does, too. */
function sideAt(x: number): keyof typeof begins {
  const sides = ConfigAPI.isMobile
    ? (['aside', 'under', 'ahead'] as const)
    : (['under', 'ahead', 'aside'] as const)
  const isFree = (side: keyof typeof begins) => x + begins[side] > HERO || x + begins[side] + WIDE < -HERO
  return sides.find(isFree) ?? (x > 0 ? 'ahead' : 'aside')
}

/** Hangs below the button of the first recharge, and leads to its window. */
export default class GuideFirstRechargePop extends UIPanel {
  #seen = 0

  override onLoad(): void {
    super.onLoad()
    // playing on clears the screen
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      if (this.#seen >= READ && !touch.isOn(this.child('bg'))) this.closeSelf()
    })
    this.click('bg', () => {
      UIManager.instance?.showPanel(PANEL_ID.FirstrechargePanel)
      this.closeSelf()
    })
  }

  override refresh(): void {
    this.node.siblingIndex = 0
    this.#seen = 0
    if (hasPaid()) this.closeSelf()
    else this.update()
  }
  /** It only lasts for a moment. */
  override draw(): void {}

  get #button(): Node | null {
    const step = DataManager.getData('GuideArrowCfg', BUBBLE)
    return step ? targetOf(step) : null
  }

  override update(dt = 0): void {
    this.#seen += dt
    const button = this.#button
    const { parent } = this.node
    if (!button?.running || !parent || this.#seen >= STAYS) {
      this.closeSelf()
      return
    }
    const { x, y } = button.toScreen(0, -button.measure().height / 2)
    const at = parent.fromScreen(x, y)
    this.node.setPosition(at.x, at.y)
    const side = sideAt(at.x)
    for (const one of ['aside', 'ahead'] as const) this.mark(one, side === one)
  }
}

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

/** Seconds before a touch elsewhere closes the bubble, so that the player can read it. */
const READING_TIME = 4
/** Seconds without a touch after which the bubble closes by itself. */
const CLOSES_AFTER = 12

/**
 * The left edge of the bubble as seen from its tip, in design units (as in the CSS). The bubble is left of the tip
 * (`aside`), centred under it, or right of it (`ahead`).
 */
const leftEdges = { aside: -262, under: -150, ahead: -38 }
/** The width of the bubble. */
const WIDTH = 300
/** How far the player's figure reaches from the middle of the screen, on either side. */
const HERO_REACH = 90

/**
 * The side on which the bubble doesn't cover the player's figure. `x` is the position of its tip, with 0 in the middle
 * of the screen. On phones the left side comes first, because there are buttons under the map.
 */
function sideAt(x: number): keyof typeof leftEdges {
  const sides = ConfigAPI.isMobile
    ? (['aside', 'under', 'ahead'] as const)
    : (['under', 'ahead', 'aside'] as const)
  const isFree = (side: keyof typeof leftEdges) =>
    x + leftEdges[side] > HERO_REACH || x + leftEdges[side] + WIDTH < -HERO_REACH
  return sides.find(isFree) ?? (x > 0 ? 'ahead' : 'aside')
}

/** The bubble below the button of the first recharge, which leads to its window. */
export default class GuideFirstRechargePop extends UIPanel {
  #shownFor = 0

  override onLoad(): void {
    super.onLoad()
    // a touch anywhere else means that the player goes on playing
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      if (this.#shownFor >= READING_TIME && !touch.isOn(this.child('bg'))) this.closeSelf()
    })
    this.click('bg', () => {
      UIManager.instance?.showPanel(PANEL_ID.FirstrechargePanel)
      this.closeSelf()
    })
  }

  override refresh(): void {
    // below all other windows
    this.node.siblingIndex = 0
    this.#shownFor = 0
    if (hasPaid()) this.closeSelf()
    else this.update()
  }
  /** Keeps a redraw from starting the time again. */
  override draw(): void {}

  get #button(): Node | null {
    const step = DataManager.getData('GuideArrowCfg', BUBBLE)
    return step ? targetOf(step) : null
  }

  override update(dt = 0): void {
    this.#shownFor += dt
    const button = this.#button
    const { parent } = this.node
    if (!button?.running || !parent || this.#shownFor >= CLOSES_AFTER) {
      this.closeSelf()
      return
    }
    // the tip points at the middle of the button's lower edge
    const { x, y } = button.toScreen(0, -button.measure().height / 2)
    const position = parent.fromScreen(x, y)
    this.node.setPosition(position.x, position.y)
    const side = sideAt(position.x)
    this.mark('aside', side === 'aside')
    this.mark('ahead', side === 'ahead')
  }
}

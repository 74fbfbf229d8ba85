// Functions that the pages of the furnace share.
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { Node } from '../../engine/Node'
import { tween } from '../../engine/tween'

/** Seconds without a change before a page is drawn again: items often arrive in quick succession. */
const REDRAW_DELAY = 0.3

/** Redraws a page when items that matter to it have changed, once no more changes follow. */
export function followItems(
  page: Node,
  draw: () => void,
  isRelevant: (id: string) => boolean = () => true,
): void {
  // the tween needs a target of its own: other tweens of the page would stop it
  const timer = { isValid: true }
  let pending = tween(timer)
  EventProxy.create(page).addEvent(EventType.ITEM_CHANGE, changes => {
    if (changes && !Object.keys(changes).some(isRelevant)) return
    pending.stop()
    pending = tween(timer)
      .delay(REDRAW_DELAY)
      .call(() => page.running && draw())
      .start()
  })
  page.own(() => pending.stop())
}

/** Plays a burst of light behind a new product. */
export function playSuccess(product: Node, light: Node): void {
  light.active = true
  light.opacity = 255
  light.scale = 0.4
  tween(light)
    .to(0.6, { scale: 2, opacity: 0 }, 'cubicOut')
    .call(() => {
      light.active = false
    })
    .start()
  tween(product).to(0.12, { scale: 1.2 }, 'quadOut').to(0.3, { scale: 1 }, 'backOut').start()
}

// What the pages of the furnace share.
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { Node } from '../../engine/Node'
import { tween } from '../../engine/tween'

/** In seconds. Things come in bursts. */
const QUIET = 0.3

/** Draws a page anew when some of its things have come or gone, after a moment of quiet. */
export function followItems(
  page: Node,
  draw: () => void,
  isMeant: (id: string) => boolean = () => true,
): void {
  // a target of its own, so that other tweens of the page don't end it
  const timer = { isValid: true }
  let waiting = tween(timer)
  EventProxy.create(page).addEvent(EventType.ITEM_CHANGE, changes => {
    if (changes && !Object.keys(changes).some(isMeant)) return
    waiting.stop()
    waiting = tween(timer)
      .delay(QUIET)
      .call(() => page.running && draw())
      .start()
  })
  page.own(() => waiting.stop())
}

/** A burst of light behind what was made. */
export function celebrate(product: Node, light: Node): void {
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

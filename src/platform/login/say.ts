import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import type { Events } from '../../core/events'

declare global {
  /** Stands in `index.html`. */
  var pageQuestion: ((text: string, again: () => void) => void) | undefined
}

/** A message in the pop-up of the scene that is up. Before the first one the page itself asks. */
export function say(...message: Events['MAIN_BEFOR_ERR']): void {
  const bus = EventUtils.instance
  const [text, again = () => {}] = message
  if (bus.has(EventType.MAIN_BEFOR_ERR)) bus.emit(EventType.MAIN_BEFOR_ERR, ...message)
  else globalThis.pageQuestion?.(text, again)
}

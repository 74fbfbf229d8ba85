import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import type { Events } from '../../core/events'

declare global {
  /** Shows a question before any scene is loaded. Defined in `index.html`. */
  var pageQuestion: ((text: string, retry: () => void) => void) | undefined
}

/** Shows a message with a button in the scenes before the world. Before the first scene, the page itself shows it. */
export function showMessage(...message: Events['MAIN_BEFOR_ERR']): void {
  const bus = EventUtils.instance
  const [text, retry = () => {}] = message
  if (bus.has(EventType.MAIN_BEFOR_ERR)) bus.emit(EventType.MAIN_BEFOR_ERR, ...message)
  else globalThis.pageQuestion?.(text, retry)
}

import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import type { Events } from '../../core/events'

/** A message in the pop-up of the scene that is up. */
export function say(...message: Events['MAIN_BEFOR_ERR']): void {
  EventUtils.instance.emit(EventType.MAIN_BEFOR_ERR, ...message)
}

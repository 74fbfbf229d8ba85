import type { Message } from '../../../protocol/codec'
import { EventUtils } from '../../core/EventUtils'

declare module '../../core/events' {
  interface Events {
    FALL_TOLD: []
  }
}

type Told = Message<'DeathDropItemResp'>

/** How the player fell, and what it cost him, as long as he lies there. */
export const fall = {
  told: null as Told | null,

  take(told: Told): void {
    fall.told = told
    EventUtils.instance.emit('FALL_TOLD')
  },
}

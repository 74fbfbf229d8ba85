import type { Message } from '../../../protocol/codec'
import { EventUtils } from '../../core/EventUtils'

declare module '../../core/events' {
  interface Events {
    /** The server has sent the report of the player's death. */
    DEATH_REPORTED: []
  }
}

type DeathReport = Message<'DeathDropItemResp'>

export const lastDeath = {
  /** The server's report of the player's death and his losses, which is kept until he revives. */
  report: null as DeathReport | null,

  take(report: DeathReport): void {
    lastDeath.report = report
    EventUtils.instance.emit('DEATH_REPORTED')
  },
}

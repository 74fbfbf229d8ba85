// A page that was open over an update of the game speaks as the server did before. When it connects anew it gives way to the
// new one.
import { EventType } from '../core/EventType'
import { EventUtils } from '../core/EventUtils'
import { GameUtils } from '../core/GameUtils'
import { faults } from '../engine/faults'
import { isOutdated } from '../engine/page/outdated'
import { parts } from '../engine/page/parts'
import { say } from '../platform/login/say'
import { wayBack } from './wayBack'

/** Ms for which a page is new. Whatever goes wrong, it doesn't load over and over. */
const NEW = 60_000

/** A page that nobody sees has no frames in which it could begin: until then the old one plays on. */
async function isSeen(): Promise<void> {
  while (document.hidden)
    await new Promise(done => document.addEventListener('visibilitychange', done, { once: true }))
}

async function renew(): Promise<void> {
  if (!(await isOutdated())) return
  await isSeen()
  if (!wayBack.isThere) return say('游戏已更新，重新进入后继续', GameUtils.reloadGame, '重新进入')
  wayBack.prepare()
  await parts.restart()
}

export function watchUpdates(): void {
  let hasConnected = false
  EventUtils.instance.on(EventType.SOCKET_CONNECT, () => {
    // without a line the next connection asks again
    if (hasConnected || performance.now() > NEW) renew().catch(faults.report)
    hasConnected = true
  })
}

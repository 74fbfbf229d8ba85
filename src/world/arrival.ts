// What may only load once the player is in the world, so that nothing delays his way there.
import type { Disposer } from '../engine/Emitter'
import { guard } from '../engine/faults'

const waiting = new Set<() => void>()
let isAhead = false

export const arrival = {
  /** The player is on his way into the world. */
  begin(): void {
    isAhead = true
  },
  /** He is there. */
  end(): void {
    isAhead = false
    // no copy of the list: what begins may give up others, which must not begin then
    for (const start of waiting) guard(start)
  },

  /** Begins something at once, or as soon as the player has arrived. The returned function cancels or ends it. */
  after(begin: () => Disposer | undefined): Disposer {
    const nothing = () => {}
    if (!isAhead) return begin() ?? nothing
    let end: Disposer = () => void waiting.delete(start)
    const start = () => {
      waiting.delete(start)
      end = begin() ?? nothing
    }
    waiting.add(start)
    return () => end()
  },
}

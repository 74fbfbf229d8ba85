// The queue in which the pictures of other players are loaded. It begins once the player has arrived on the map. A few
// load at a time: first those of players nearby, and for each player first the parts without which he isn't shown.
import type { Disposer } from '../../engine/Emitter'
import { guard } from '../../engine/faults'

interface Turn {
  /** The urgency; lower numbers are loaded first. */
  rank(): number
  /** Begins to load. `done` is called once at the end, also if this function throws an error. */
  begin(done: () => void): void
}

/** The rank of what can wait until all figures nearby stand there. Their distance in pixels is their own rank. */
export const AFTER_FIGURES = 1_000
/** The number of pictures that load at the same time, so that each gets enough bandwidth to be there soon. */
const PARALLEL_LOADS = 3

const queue = new Set<Turn>()
/** Loading that only waits for the player's arrival. */
const untilArrival = new Set<() => void>()
let running = 0
let isHeld = false
let isTaking = false

/** Begins the next loads. A single loop does all: loaded pictures end at once, and a crowd has thousands of them. */
function next(): void {
  if (isTaking) return
  isTaking = true
  // sorted once per loop and not for each picture, since the player doesn't move meanwhile
  let sorted: Turn[] = []
  while (!isHeld && running < PARALLEL_LOADS && queue.size) {
    if (!sorted.length) sorted = sortedQueue()
    const turn = sorted.pop()
    if (!turn || !queue.delete(turn)) continue
    running++
    guard(() =>
      turn.begin(() => {
        running--
        next()
      }),
    )
  }
  isTaking = false
}

/** The queue, with the most urgent picture at the end. */
const sortedQueue = (): Turn[] =>
  [...queue]
    .map(turn => ({ turn, rank: turn.rank() }))
    .reverse()
    .sort((a, b) => b.rank - a.rank)
    .map(({ turn }) => turn)

export const turns = {
  /** Stops the queue until `go`. */
  hold(): void {
    isHeld = true
  },
  /** Lets the queue go on, because the player has arrived. */
  go(): void {
    isHeld = false
    for (const begin of [...untilArrival]) begin()
    next()
  },

  /** Begins a load at once, or as soon as the player has arrived. */
  after(begin: () => Disposer | undefined): Disposer {
    const nothing = () => {}
    if (!isHeld) return begin() ?? nothing
    let end: Disposer = () => void untilArrival.delete(start)
    const start = () => {
      untilArrival.delete(start)
      end = begin() ?? nothing
    }
    untilArrival.add(start)
    return () => end()
  },

  /** Begins a load when it is next in the queue; `begin` gets a function that reports its end. */
  take(rank: () => number, begin: (done: () => void) => Disposer): Disposer {
    let end: Disposer = () => void queue.delete(turn)
    const turn: Turn = {
      rank,
      begin(done) {
        let isDone = false
        const once = () => {
          if (!isDone) done()
          isDone = true
        }
        let stop: Disposer = () => {}
        end = () => {
          stop()
          once()
        }
        try {
          stop = begin(once)
        } catch (error) {
          // a failed load must not block the queue
          once()
          throw error
        }
      },
    }
    queue.add(turn)
    next()
    return () => end()
  },
}

// Whether the player has chosen a walk or journey himself. The main task, automatic hunting and a flight from death
// start some by themselves. After any other one the game must not lead him elsewhere.
import { EventUtils } from '../../core/EventUtils'

declare module '../../core/events' {
  interface Events {
    /** The player himself has started a walk or a journey. */
    SET_OUT: []
  }
}

let isPlayersChoice = true

/** Runs `work`. Walks and journeys that it starts don't count as the player's choice. */
export function byItself<T>(work: () => T): T {
  const before = isPlayersChoice
  isPlayersChoice = false
  try {
    return work()
  } finally {
    isPlayersChoice = before
  }
}

/** Whether a walk that starts now is the player's choice. */
export const isChosen = (): boolean => isPlayersChoice

/** Called at the start of every walk and journey: reports those that the player has chosen. */
export function reportSetOut(): void {
  if (isPlayersChoice) EventUtils.instance.emit('SET_OUT')
}

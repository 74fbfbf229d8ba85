import { BACK, keys } from '../keys'

/**
 * The number of entries that are added to the browser's history, so that going back doesn't leave the game. Their state
 * is their number. Several are needed because a busy page notices a step back late, and the player may make more steps
 * meanwhile.
 */
const ENTRIES = 4

const currentEntry = (): number => (typeof history.state === 'number' ? history.state : 0)

/**
 * Turns the browser's back button into a key of the game, which closes the front window. So players don't leave the
 * game by accident.
 */
export function handleBack(signal: AbortSignal): void {
  let entry = currentEntry()
  let last = entry
  // browsers skip entries that were added without an input of the player, so they are added on his inputs
  const addEntry = (): void => {
    if (navigator.userActivation?.hasBeenActive === false) return
    entry = currentEntry()
    if (entry >= ENTRIES) return
    last = ++entry
    history.pushState(entry, '')
  }
  for (const kind of ['pointerup', 'keydown'] as const)
    document.addEventListener(kind, addEntry, { capture: true, signal })
  const onStep = (): void => {
    const steps = entry - currentEntry()
    entry = currentEntry()
    // returns to the last entry, so that the player can step back again
    if (entry < last) history.go(last - entry)
    if (steps <= 0) return
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
    for (const kind of ['down', 'up'] as const) keys.send(kind, BACK)
  }
  addEventListener('popstate', onStep, { signal })
}

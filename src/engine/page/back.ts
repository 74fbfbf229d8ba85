import { BACK, keys } from '../keys'

/** The entry of the browser's history from which every step back comes. */
const HELD = 'held'

/**
 * The browser's way back is a key of the game: it closes what lies in front, and nobody leaves the game by a slip.
 */
export function holdBack(signal: AbortSignal): void {
  // browsers step over entries that were made before the player touched the page, which not every key does
  const hold = (): void => {
    if (history.state !== HELD && navigator.userActivation?.hasBeenActive !== false)
      history.pushState(HELD, '')
  }
  for (const touch of ['pointerup', 'keydown'] as const)
    document.addEventListener(touch, hold, { capture: true, signal })
  const back = (): void => {
    if (history.state === HELD) return
    history.forward()
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
    for (const kind of ['down', 'up'] as const) keys.send(kind, BACK)
  }
  addEventListener('popstate', back, { signal })
}

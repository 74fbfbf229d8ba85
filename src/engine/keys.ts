import { type Disposer, Emitter } from './Emitter'

/** The browser's back button, or a phone's back gesture. */
export const BACK = 'Back'

/** "held" is sent again and again while a key stays down. */
export type KeyKind = 'down' | 'held' | 'up'

const events = new Emitter()

/**
 * Events of the keyboard. Letters are named by their character ("KeyH"), other keys by their position ("Digit5",
 * "ControlLeft"). While a text box has the focus, only Escape and releases are reported. Of a key that is pressed
 * together with Ctrl, Alt or the command key, only the release is reported. `BACK` is reported like a key.
 */
export const keys = {
  on(kind: KeyKind, handler: (code: string) => void): Disposer {
    return events.on(kind, handler)
  },
  send(kind: KeyKind, code: string): void {
    events.emit(kind, code)
  },
}

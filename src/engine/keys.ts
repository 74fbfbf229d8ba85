import { type Disposer, Emitter } from './Emitter'

/** The way back of a browser, by its button or a phone's gesture. */
export const BACK = 'Back'

export type KeyKind = 'down' | 'held' | 'up'

const events = new Emitter()

/**
 * Keys of a keyboard: letters by what stands on them ("KeyH"), others by their place ("Digit5", "ControlLeft"). While a text
 * box has the focus only Escape and releases are told, and never what is pressed together with Ctrl, Alt or the command key.
 * `BACK` is told as one of them.
 */
export const keys = {
  on(kind: KeyKind, handler: (code: string) => void): Disposer {
    return events.on(kind, handler)
  },
  send(kind: KeyKind, code: string): void {
    events.emit(kind, code)
  },
}

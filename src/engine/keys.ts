import { type Disposer, Emitter } from './Emitter'

export type KeyKind = 'down' | 'held' | 'up'

const events = new Emitter()

/**
 * Keys of a keyboard by the place they have on it ("KeyH", "Escape", "ControlLeft"). While a text box has
 * the focus only Escape and releases are told.
 */
export const keys = {
  on(kind: KeyKind, handler: (code: string) => void): Disposer {
    return events.on(kind, handler)
  },
  send(kind: KeyKind, code: string): void {
    events.emit(kind, code)
  },
}

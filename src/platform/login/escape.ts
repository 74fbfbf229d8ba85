import type { Disposer } from '../../engine/Emitter'
import { keys } from '../../engine/keys'
import type { Node } from '../../engine/Node'

/** Escape closes what lies over the page. */
export const onEscape = (window: Node, close: () => void): Disposer =>
  keys.on('down', key => {
    if (key === 'Escape' && window.running) close()
  })

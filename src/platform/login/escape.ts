import type { Disposer } from '../../engine/Emitter'
import { BACK, keys } from '../../engine/keys'
import type { Node } from '../../engine/Node'
import { scenes } from '../../engine/page/scenes'

/** A question in front of all waits for its answer. */
const isAsked = (): boolean => scenes.canvas?.find('GameBeforPop')?.running ?? false

/** Escape and the browser's way back close what lies over the page. */
export const onEscape = (window: Node, close: () => void): Disposer =>
  keys.on('down', key => {
    if ((key === 'Escape' || key === BACK) && window.running && !isAsked()) close()
  })

import type { Disposer } from '../../engine/Emitter'
import { BACK, keys } from '../../engine/keys'
import type { Node } from '../../engine/Node'
import { scenes } from '../../engine/page/scenes'

/** Whether a question is open in front of everything. */
const isQuestionOpen = (): boolean => scenes.canvas?.find('GameBeforPop')?.running ?? false

/** Closes a window when the player presses Escape or goes back in the browser. */
export const onEscape = (window: Node, close: () => void): Disposer =>
  keys.on('down', key => {
    if ((key === 'Escape' || key === BACK) && window.running && !isQuestionOpen()) close()
  })

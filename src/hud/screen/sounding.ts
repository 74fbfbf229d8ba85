import { AudioManager } from '../../core/AudioManager'
import type { Disposer } from '../../engine/Emitter'
import type { Node } from '../../engine/Node'
import { onTouch } from '../../engine/touch'

/** A button that sounds before it does anything. */
export const sounding = ({ node }: { readonly node: Node }): Disposer =>
  onTouch(node, 'click', () => AudioManager.playClick(), true)

import { Component } from '../Component'
import { DESIGN } from '../page/stage'

/**
 * What the map canvas shows: the map point under this component's node stands in the middle of the screen. To
 * shake the picture, move the node.
 */
export class Camera extends Component {
  static override readonly className: string = 'Camera'

  /** How far the view reaches from its middle upward, in map pixels: less is nearer. */
  orthoHeight = DESIGN.height / 2
}

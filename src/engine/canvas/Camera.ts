import { Component } from '../Component'
import { DESIGN } from '../page/stage'

/**
 * The camera of the map canvas. The map point at this component's node appears in the middle of the screen. To shake
 * the picture, move the node.
 */
export class Camera extends Component {
  static override readonly className: string = 'Camera'

  /** The distance from the middle of the view to its top, in map pixels. A smaller value zooms in. */
  orthoHeight = DESIGN.height / 2
}

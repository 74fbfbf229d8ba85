import { Sprite } from '../../engine/page/Sprite'
import { widget } from '../../engine/page/View'
import { ComponentBase } from '../panels/UIBase'

/** A pooled node with a picture of the main screen. */
export default class ResourceComp extends ComponentBase {
  static override readonly className: string = 'ResourceComp'

  showMainUIRes(frame: string): void {
    widget(this.node, Sprite).frame = frame
  }
}

import { Node } from '../../engine/Node'
import { Sprite } from '../../engine/page/Sprite'
import { widget } from '../../engine/page/View'
import { ComponentBase } from '../panels/UIBase'

export class ResourceCompManager {
  /** A new node that shows the picture, once it is put under a parent. */
  static createImg(frame: string): Node {
    const node = new Node(frame)
    node.addComponent(PictureComp).frame = frame
    return node
  }
}

/** A picture on a node that has no element yet. */
class PictureComp extends ComponentBase {
  frame = ''
  override onLoad(): void {
    super.onLoad()
    widget(this.node, Sprite).frame = this.frame
  }
}

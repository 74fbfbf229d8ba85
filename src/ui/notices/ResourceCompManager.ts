import { Node } from '../../engine/Node'
import { Sprite } from '../../engine/page/Sprite'
import { widget } from '../../engine/page/View'
import { ComponentBase } from '../panels/UIBase'

/** Makes nodes with single pictures that stay, such as red dots. Pictures that fly past are pooled `ResourceComp`s. */
export class ResourceCompManager {
  /** Makes a node that shows a picture once it is added to a parent. */
  static createImg(frame: string): Node {
    const node = new Node(frame)
    node.addComponent(PictureComp).frame = frame
    return node
  }
}

/** Shows a picture on its node as soon as that has an element. */
class PictureComp extends ComponentBase {
  frame = ''
  override onLoad(): void {
    super.onLoad()
    widget(this.node, Sprite).frame = this.frame
  }
}

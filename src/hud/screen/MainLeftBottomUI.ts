import { AudioManager } from '../../core/AudioManager'
import { onTouch } from '../../engine/touch'
import { UIBase } from '../../ui/panels/UIBase'

/** A place that has nothing to show so far; whatever button comes into it sounds. */
export default class MainLeftBottomUI extends UIBase {
  override onLoad(): void {
    super.onLoad()
    for (const button of this.node.children)
      this.own(onTouch(button, 'click', () => AudioManager.playClick()))
  }
}

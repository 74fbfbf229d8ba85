import { pointer } from '../../engine/touch'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { feature } from '../feature'
import { KeyCodeManager } from './KeyCodeManager'

export default feature({
  fills: [
    // tips, menus and lists close when the player presses somewhere else
    () => pointer.onDown(touch => EventUtils.instance.emit(EventType.MOUSE_DOWN_GLOBAL, touch)),
  ],
  entered: () => KeyCodeManager.getInstance().init(),
  ended: () => KeyCodeManager.destroyInstance(),
})

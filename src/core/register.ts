import { core } from '../config/needs'
import { fill } from '../engine/needs'
import { images } from '../engine/page/pictures'
import { pointer } from '../engine/touch'
import { EventType } from './EventType'
import { EventUtils } from './EventUtils'
import { KeyCodeManager } from './KeyCodeManager'
import { LoaderManager } from './LoaderManager'
import { NetAPI } from './NetAPI'
import { clientInit, initManager, sceneEnd } from './needs.start'
import { UserConfigManager } from './UserConfigManager'

fill(core, { loadData: LoaderManager.loadData })
fill(initManager, { UserConfigManager: () => UserConfigManager.init() })
fill(clientInit, { KeyCodeManager: () => KeyCodeManager.getInstance().init() })
fill(sceneEnd, {
  UserConfigManager: () => UserConfigManager.destroy(),
  KeyCodeManager: () => KeyCodeManager.destroyInstance(),
  NetAPI: () => NetAPI.destroyInstance(),
})

// tips, menus and lists close when the player presses elsewhere
pointer.onDown(touch => EventUtils.instance.emit(EventType.MOUSE_DOWN_GLOBAL, touch))

// what didn't come while the connection was bad is asked for again; the line itself may have outlived that
EventUtils.instance.on(EventType.SOCKET_CONNECT, images.forgetMissing)
EventUtils.instance.on(EventType.MAP_WILL_CHANGE, images.forgetMissing)

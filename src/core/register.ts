import { core } from '../config/needs'
import { fill } from '../engine/needs'
import { pointer } from '../engine/touch'
import { EventType } from './EventType'
import { EventUtils } from './EventUtils'
import { LoaderManager } from './LoaderManager'

fill(core, { loadData: LoaderManager.loadData })

// tips, menus and lists close when the player presses elsewhere
pointer.onDown(touch => EventUtils.instance.emit(EventType.MOUSE_DOWN_GLOBAL, touch))

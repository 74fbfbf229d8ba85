import { mapControl } from '../core/needs.handlers'
import { fill } from '../engine/needs'
import { MapControl } from './MapControl'

fill(mapControl, { init: () => MapControl.instance.init() })

import { fill } from '../engine/needs'
import { mapManager } from '../ui/needs'
import { mapScene } from '../ui/needs.notices'
import { MapScene } from './MapScene'
import { isKuaFuMap } from './mapTravel'

fill(mapScene, { topNode: () => MapScene.instance?.topNode ?? null })
fill(mapManager, { isKuaFuMap })

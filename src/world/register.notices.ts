import { fill } from '../engine/needs'
import { mapScene } from '../ui/needs.notices'
import { MapScene } from './MapScene'

fill(mapScene, { topNode: () => MapScene.instance?.topNode ?? null })

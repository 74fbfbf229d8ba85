import { fill } from '../engine/needs'
import { aiManager as items } from '../items/needs'
import { aiManager as map } from '../world/needs.panels'
import { AIManager } from './AIManager'

const escapes = {
  transferByRandom: () => void AIManager.transferByRandom(),
  transfer2Home: () => void AIManager.transfer2Home(),
}
fill(items, escapes)
fill(map, escapes)

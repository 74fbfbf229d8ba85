import { pickManager as settings } from '../core/needs.config'
import { pickManager as keys } from '../core/needs.keys'
import { clientInit, sceneEnd } from '../core/needs.start'
import { fill } from '../engine/needs'
import { pickManager as drops } from '../world/needs'
import { PickManager } from './PickManager'

fill(clientInit, { PickManager: PickManager.init })
fill(sceneEnd, { PickManager: PickManager.destroy })
fill(settings, { refreshDropItems: PickManager.refreshDropItems })
fill(keys, { doAutoPickup: flag => void PickManager.doAutoPickup(flag) })
fill(drops, { remNeedPickItemById: PickManager.remNeedPickItemById })

import { core } from '../config/needs'
import { fill } from '../engine/needs'
import { BeforLoadKey, MainBeforManager } from './MainBeforManager'

fill(core, { tablesLoaded: () => MainBeforManager.setKey(BeforLoadKey.loaderConfig) })

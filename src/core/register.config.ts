import { core } from '../config/needs'
import { fill } from '../engine/needs'
import { BeforLoadKey, MainBeforManager } from './MainBeforManager'
import { userConfigManager } from './needs.handlers'
import { UserConfigManager } from './UserConfigManager'

fill(core, { tablesLoaded: () => MainBeforManager.setKey(BeforLoadKey.loaderConfig) })
// the message handlers can't import what sends messages itself
fill(userConfigManager, {
  getRuntimeConfig: UserConfigManager.getRuntimeConfig as <T>(key: string, fallback: T) => T,
})

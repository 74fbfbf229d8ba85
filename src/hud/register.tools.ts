import { fill } from '../engine/needs'
import { sysOpenManager } from '../ui/needs.settings'
import { SysOpenManager } from './SysOpenManager'

fill(sysOpenManager, { openAllSystem: () => SysOpenManager.instance.openAllSystem() })

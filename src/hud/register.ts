import { sysOpenManager } from '../core/needs.handlers'
import { initManager, sceneEnd } from '../core/needs.start'
import { fill } from '../engine/needs'
import { sysOpenManager as pages } from '../items/needs'
import { sysOpenManager as windows } from '../tasks/needs'
import { sysOpenManager as changes } from '../world/needs'
import './hud.css'
import { SysOpenManager } from './SysOpenManager'

const systems = () => SysOpenManager.instance

fill(initManager, { SysOpenManager: () => systems().init() })
fill(sceneEnd, { SysOpenManager: () => SysOpenManager.destroyInstace() })
fill(sysOpenManager, {
  triggerByYsLevel: () => systems().triggerByYsLevel(),
  triggerByOpenDay: () => systems().triggerByOpenDay(),
  sysClose: id => systems().sysClose(id),
})
fill(changes, {
  triggerByLv: level => systems().triggerByLv(level),
  triggerByGm: gm => systems().triggerByGm(gm),
  triggerByVipLv: level => systems().triggerByVipLv(level),
  triggerBySpecial: () => systems().triggerBySpecial(),
  triggerByZsLevel: () => systems().triggerByZsLevel(),
  triggerByRMBLevel: () => systems().triggerByRMBLevel(),
  triggerByOpenEquip: () => systems().triggerByOpenEquip(),
})
fill(windows, { checkIsOpen: (panel, tab) => systems().checkIsOpen(panel, tab) })
fill(pages, { isOpenById: id => systems().isOpenById(id) })

// Buffs, death and the quick bar in the places where others ask for them.
import { ATT } from '../config/ATT'
import { EventType } from '../core/EventType'
import { EventUtils } from '../core/EventUtils'
import { GameAPI } from '../core/GameAPI'
import { MyLog } from '../core/MyLog'
import { buffManager } from '../core/needs.handlers'
import { quickBarManager } from '../core/needs.keys'
import { initManager } from '../core/needs.start'
import { fill } from '../engine/needs'
import { prefabs } from '../engine/page/prefabs'
import { PANEL_ID } from '../ui/PANEL_ID'
import { prefabUrls } from '../ui/registry'
import { UIManager } from '../ui/UIManager'
import { buffManager as figures } from '../world/needs'
import { BuffManager } from './BuffManager'
import { CellType, QuickBarManager } from './QuickBarManager'

fill(buffManager, {
  initBuff: BuffManager.initBuff,
  updateBuff: BuffManager.updateBuff,
  resetSelfBuffs: BuffManager.resetSelfBuffs,
})
fill(figures, { hasBuff: BuffManager.hasBuff })

fill(initManager, { QuickBarManager: QuickBarManager.initQuickBarList })
fill(quickBarManager, {
  getQuickBarDataByKeyCode(keyCode) {
    const slot = QuickBarManager.getQuickBarDataByKeyCode(keyCode)
    return slot?.id ? { isSkill: slot.type === CellType.SKILL_CELL, id: String(slot.id) } : null
  },
})

/** Who comes back to the game dead, or died while the line was broken, hasn't seen the death. */
function offerRevival(): void {
  const ui = UIManager.instance
  if (GameAPI.self?.isDead() && !ui?.isOpened(PANEL_ID.RelivePanel)) ui?.showPanel(PANEL_ID.RelivePanel)
}
EventUtils.instance.on(EventType.MAP_ENTER, offerRevival)
EventUtils.instance.on(EventType.ATTR_CHANGE, changes => ATT.net_dead in changes && offerRevival())
// the way back to life must not hang on a download
EventUtils.instance.on(EventType.CLIENT_INIT_OVER, () => {
  prefabs.load(prefabUrls[PANEL_ID.RelivePanel] ?? '').catch(error => MyLog.error(error))
})

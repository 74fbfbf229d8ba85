// The quick bar: the player's shortcuts to skills and items.
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { fill } from '../../engine/needs'
import { quickBarManager } from '../../needs/quickBarManager'
import { CellType, QuickBarManager } from './QuickBarManager'

export default feature({
  fills: [
    fill(quickBarManager, {
      getQuickBarDataByKeyCode(keyCode) {
        const slot = QuickBarManager.getQuickBarDataByKeyCode(keyCode)
        return slot?.id ? { isSkill: slot.type === CellType.SKILL_CELL, id: String(slot.id) } : null
      },
    }),
  ],
  loggedIn: QuickBarManager.initQuickBarList,
  resumed() {
    QuickBarManager.addNewSkills()
    // a change that was made when the connection broke may not have reached the server
    QuickBarManager.saveQuickBarData()
  },
  // some skills are learned before the main screen exists, and are put on the bar now
  events: { [EventType.CLIENT_INIT_OVER]: QuickBarManager.addNewSkills },
})

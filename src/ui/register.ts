import { EventType } from '../core/EventType'
import { EventUtils } from '../core/EventUtils'
import { MyLog } from '../core/MyLog'
import { uiManager } from '../core/needs.handlers'
import { fill } from '../engine/needs'
import { pictures } from '../engine/page/pictures'
import { prefabs } from '../engine/page/prefabs'
import { PANEL_ID } from './PANEL_ID'
import { findPicture } from './pictures'
import { prefabUrls } from './registry'
import { UIManager } from './UIManager'

/** Rooms below name a panel by its member; command links and tables give the value, which passes as it is. */
const idOf = (panel: string): string => PANEL_ID[panel as keyof typeof PANEL_ID] ?? panel

pictures.find = findPicture

fill(uiManager, {
  exists: () => UIManager.instance !== null,
  showPanel: (panel, params) => UIManager.instance?.showPanel(idOf(panel), params),
  closePanel: panel => UIManager.instance?.closePanel(idOf(panel)),
  showOrHidePanel: (panel, params) => UIManager.instance?.showOrHidePanel(idOf(panel), params),
  checkPanelIsOpend: panel => UIManager.instance?.checkPanelIsOpend(idOf(panel)) ?? false,
  showRedWelcome: () => UIManager.instance?.showRedWelcome(),
  addTipsByShortcutBtn: (type, click, keep) =>
    UIManager.instance?.addTipsByShortcutBtn(type, click, undefined, undefined, keep),
  removeTipsShortcutBtn: type => UIManager.instance?.removeTipsShortcutBtn(type),
})

// it has to tell of a lost connection, when nothing can be loaded any more
EventUtils.instance.on(EventType.CLIENT_INIT_OVER, () => {
  prefabs.load(prefabUrls[PANEL_ID.CommonPop] ?? '').catch(error => MyLog.error(error))
})

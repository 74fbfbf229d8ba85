import type { Command } from '../../core/CmdUtils'
import { feature } from '../../core/feature'
import { MyLog } from '../../core/MyLog'
import { fill } from '../../engine/needs'
import { pictures } from '../../engine/page/pictures'
import { uiManager } from '../../needs/uiManager'
import { findPicture } from '../widgets/findPicture'
import { PANEL_ID } from './PANEL_ID'
import { panelParameters } from './panelParameters'
import UIManager from './UIManager'

/**
 * The id of a panel. Lower rooms use the name of the `PANEL_ID` member; command links and tables use the value, which
 * stays as it is.
 */
const idOf = (panel: string): string => PANEL_ID[panel as keyof typeof PANEL_ID] ?? panel

type Open = (panel: string, argument?: unknown) => void
/** Makes a command that opens a panel, with or without parameters. */
const opener = (open: Open) => (list: Command) => {
  if (list.length === 2) open(String(list[1]))
  else if (list.length === 3) open(String(list[1]), panelParameters(list[2]) ?? list[2])
  else MyLog.log('窗口打开 ，二个参数以上了', list)
}

export default feature({
  fills: [
    fill(uiManager, {
      exists: () => UIManager.instance !== null,
      showPanel: (panel, params) => UIManager.instance?.showPanel(idOf(panel), params),
      showOrHidePanel: (panel, params) => UIManager.instance?.showOrHidePanel(idOf(panel), params),
      checkPanelIsOpend: panel => UIManager.instance?.checkPanelIsOpend(idOf(panel)) ?? false,
      closeEscPanel: () => UIManager.instance?.closeEscPanel(),
      goBack: () => UIManager.instance?.goBack(),
    }),
    () => {
      pictures.find = findPicture
    },
  ],

  record: () => UIManager.instance?.showRedWelcome(),
  resumed() {
    UIManager.instance?.showRedWelcome()
    UIManager.instance?.showGuaJiShouYi()
  },

  commands: {
    // brings an open panel to the front
    open: opener((panel, argument) => UIManager.instance?.showPanel(idOf(panel), argument)),
    // closes an open panel
    show: opener((panel, argument) => UIManager.instance?.showOrHidePanel(idOf(panel), argument)),
  },
})

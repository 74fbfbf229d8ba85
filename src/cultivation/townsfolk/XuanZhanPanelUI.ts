import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The battle shield. */
export default class XuanZhanPanelUI extends TabPanel {
  readonly pages = [{ title: '战 盾', view: PANEL_ID.ZhanDunPanel }]
}

import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The player's halo. */
export default class GuangHuanPanel extends TabPanel {
  readonly pages = [{ title: '光 环', view: PANEL_ID.GuangHuanUpView, system: 'so_guanghuan' }]
}

import { RedPointId } from '../../hud/redpoints/RedPointId'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The window of the wings (翅膀). */
export default class WingPanel extends TabPanel {
  readonly pages = [
    { title: '翅 膀', view: PANEL_ID.WingUpPanel, system: 'so_chibang', dots: [RedPointId.wing] },
    { title: '幻 化', view: PANEL_ID.WingSkinPanel, system: 'so_chibang', dots: [RedPointId.wing_skin] },
    {
      title: '羁 绊',
      view: PANEL_ID.WingFettersPanel,
      system: 'so_chibangjiban',
      dots: [RedPointId.wing_jiban],
    },
  ]
}

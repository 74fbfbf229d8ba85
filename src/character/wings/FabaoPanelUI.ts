import { RedPointId } from '../../hud/redpoints/RedPointId'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The window of the fabao (法宝), a magic weapon that floats beside the player. */
export default class FabaoPanel extends TabPanel {
  readonly pages = [
    { title: '法 宝', view: PANEL_ID.FabaoUpPanel, system: 'so_fabao', dots: [RedPointId.fabao] },
    { title: '幻 化', view: PANEL_ID.FabaoSkinPanel, system: 'so_fabao', dots: [RedPointId.fabao_skin] },
    {
      title: '羁 绊',
      view: PANEL_ID.FabaoFettersPanel,
      system: 'so_fabaojiban',
      dots: [RedPointId.fabao_jiban],
    },
  ]
}

import { RedPointId } from '../../hud/redpoints/RedPointId'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The mirrors of gods and demons, and their treasury. */
export default class BaoJianPanel extends TabPanel {
  readonly pages = [
    { title: '宝 鉴', view: PANEL_ID.BaoJianSubView, dots: [RedPointId.shenmobaojian] },
    { title: '宝 库', view: PANEL_ID.BaoJianBagView, dots: [RedPointId.shenmobaojianBag] },
  ]
}

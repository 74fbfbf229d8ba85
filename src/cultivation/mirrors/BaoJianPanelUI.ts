import { RedPointId } from '../../hud/redpoints/RedPointId'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The window of the mirrors (神魔宝鉴) and their treasury (宝库). */
export default class BaoJianPanel extends TabPanel {
  readonly pages = [
    { title: '宝 鉴', view: PANEL_ID.BaoJianSubView, dots: [RedPointId.shenmobaojian] },
    { title: '宝 库', view: PANEL_ID.BaoJianBagView, dots: [RedPointId.shenmobaojianBag] },
  ]
}

import { RedPointId } from '../../hud/redpoints/RedPointId'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The window with the battle shield, the mystic blade and the jade seal. */
export default class XuanZhanPanelUI extends TabPanel {
  readonly pages = [
    { title: '战 盾', view: PANEL_ID.ZhanDunPanel, dots: [RedPointId.zhanDun] },
    { title: '玄 兵', view: PANEL_ID.XuanBingPanel, system: 'so_xuanbingpage', dots: [RedPointId.xuanBing] },
    { title: '玉 玺', view: PANEL_ID.YuxiPanel, system: 'so_yuxipage', dots: [RedPointId.yuXi] },
  ]
}

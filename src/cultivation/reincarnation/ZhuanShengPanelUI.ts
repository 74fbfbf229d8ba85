import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** Reincarnation, and what grows beside it. */
export default class ZhuanShengPanel extends TabPanel {
  readonly pages = [
    { title: '转 生', view: PANEL_ID.ZhuanShengView },
    { title: '内 功', view: PANEL_ID.NeiGongView, system: 'so_neigong' },
    { title: '修 炼', view: PANEL_ID.XiuLianView, system: 'so_xiulian' },
    { title: '圣 兽', view: PANEL_ID.ShengShouView, system: 'so_shengshou' },
    { title: '灵 宝', view: PANEL_ID.LingBaoView, system: 'so_lingbao' },
  ]
}

import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIPanel } from '../../ui/panels/UIPanel'
import { hasWindow } from '../../ui/panels/windows'
import { TabComp } from '../../ui/widgets/TabComp'

interface Page {
  sysId: string
  title: string
  subName: PANEL_ID
}

/** The hall of what the day has to offer. */
export default class MijiPanel extends UIPanel {
  static readonly tabDatas: readonly Page[] = [
    { sysId: 'so_miji', title: '秘 籍', subName: PANEL_ID.MijiView },
    { sysId: 'so_mubiao', title: '目 标', subName: PANEL_ID.MubiaoView },
    { sysId: 'so_huodong', title: '活 动', subName: PANEL_ID.HuodongView },
    { sysId: 'so_AIguaji', title: '云挂机', subName: PANEL_ID.AutoHangUpView },
  ]

  readonly txtTitle = this.label('txtTitle')
  readonly tab = this.part('tab', TabComp)
  readonly subNode = this.child('subNode')

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = index => this.onSelectTab(index)
  }

  /** The tab as a number, a text, or in an object, as command links write it. */
  override refresh(params?: number | string | { tab?: number | string } | null): void {
    for (const [i, { sysId, subName }] of MijiPanel.tabDatas.entries())
      this.tab.setToggleActive(i, hasWindow(subName) && SysOpenManager.instance.isOpenById(sysId))
    const wanted = Number((typeof params === 'object' ? params?.tab : params) ?? -1)
    this.tab.open(this.tab.getToggleActive(wanted) ? wanted : this.tab.getFirstActiveIndex())
  }

  onSelectTab(index: number): void {
    const page = MijiPanel.tabDatas[index]
    if (!page) return
    this.txtTitle.text = page.title
    this.showSubUI(page.subName, this.subNode, 1)
  }
}

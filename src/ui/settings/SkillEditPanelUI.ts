import { PANEL_ID } from '../panels/PANEL_ID'
import { UIPanel } from '../panels/UIPanel'
import { TabComp } from '../widgets/TabComp'

const pages = [PANEL_ID.SkillEditView, PANEL_ID.BuffEditView] as const

/** A developers' window to try out how skills and buffs look. Changes last until the tables are loaded again. */
export default class SkillEditPanel extends UIPanel {
  readonly tab = this.part('tab', TabComp)
  readonly subNode = this.child('subNode')

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = index => this.showSubUI(pages[index] ?? pages[0], this.subNode)
  }
  override refresh(): void {
    this.tab.selectedFirstActive()
  }
  /** The panel has nothing to update, because everything is on its pages. */
  override draw(): void {}
}

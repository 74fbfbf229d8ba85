import type { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import BossGroups, { type GroupTarget } from './BossGroups'
import type { PageRules } from './groups'

/** A page of the boss finder with `BossGroups`. Subclasses define its rules, and the window that contains it. */
export abstract class GroupPage extends UIBase {
  abstract readonly rules: PageRules
  protected abstract readonly host: PANEL_ID
  readonly groups = this.part('groups', BossGroups)

  override refresh(params?: GroupTarget | null): void {
    this.groups.open(this.rules, params, () => UIManager.instance?.closePanel(this.host))
  }
  override draw(): void {
    this.groups.draw()
  }
}

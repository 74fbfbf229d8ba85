import { DataManager } from '../../config/DataManager'
import { Row } from '../../engine/page/View'
import type { PickupRow } from '../../items/tables'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { type DropSetting, setCategory, UnsavedSettings, wantsCategory } from './dropSettings'

const unsaved = new UnsavedSettings()

/** A category of items with two switches: whether its drops are shown, and whether they are picked up. */
export class CategoryRow extends Row<PickupRow> {
  readonly caption = this.label('name')
  readonly shown = this.toggle('Toggle1', on => this.onCheckEvents('shown', on))
  readonly taken = this.toggle('Toggle2', on => this.onCheckEvents('taken', on))
  readonly btnMore = this.button('btnMore', () =>
    UIManager.instance?.showPanel(PANEL_ID.PickupDetailsSettingsPanel, this),
  )

  show({ name, classify }: PickupRow): void {
    this.caption.text = name
    this.shown.isChecked = wantsCategory('shown', classify)
    this.taken.isChecked = wantsCategory('taken', classify)
  }
  /** The player flips a switch: the whole category with all its items follows. */
  onCheckEvents(kind: DropSetting, on: boolean): void {
    setCategory(kind, this.data.classify, on)
    unsaved.add(kind)
  }
}

/** The settings page for drops: which ones are shown on the ground, and which ones are picked up. */
export default class PickupView extends UIBase {
  readonly rows = this.list('rows', CategoryRow)

  override draw(): void {
    this.rows.data = [...(DataManager.getDatas('PickupCfg') ?? [])]
  }
  override onDisable(): void {
    unsaved.save()
  }
}

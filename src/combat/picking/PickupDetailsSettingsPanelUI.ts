import { DataAPI } from '../../core/DataAPI'
import { Row } from '../../engine/page/View'
import { pointer } from '../../engine/touch'
import type { ThingRow } from '../../items/tables'
import { getItemColor } from '../../items/things/names'
import { getItemName } from '../../items/things/rows'
import { UIPanel } from '../../ui/panels/UIPanel'
import { type DropSetting, setItem, UnsavedSettings, wantsItem } from './dropSettings'
import type { CategoryRow } from './PickupViewUI'

const unsaved = new UnsavedSettings()

interface Entry {
  thing: ThingRow
  /** The item's category on the page behind this window. */
  category: CategoryRow
}

/** An item with two switches: whether its drops are shown, and whether they are picked up. */
class ThingLine extends Row<Entry> {
  readonly caption = this.label('name')
  readonly shown = this.toggle('Toggle1', on => this.onCheckEvents1('shown', on))
  readonly taken = this.toggle('Toggle2', on => this.onCheckEvents1('taken', on))

  show({ thing }: Entry): void {
    const id = String(thing.itemId)
    this.caption.text = getItemName(id)
    this.caption.color = getItemColor(id)
    this.shown.isChecked = wantsItem('shown', thing)
    this.taken.isChecked = wantsItem('taken', thing)
  }
  /** The player flips a switch. An item that is switched on also switches on its category. */
  onCheckEvents1(kind: DropSetting, on: boolean): void {
    const { thing, category } = this.data
    unsaved.add(kind)
    if (setItem(kind, thing, on)) category[kind].isChecked = true
  }
}

/** The settings for the drops of one category, item by item. */
export default class PickupDetailsSettingsPanel extends UIPanel {
  readonly title = this.label('title')
  readonly rows = this.list('rows', ThingLine)

  override onLoad(): void {
    super.onLoad()
    this.own(pointer.onDown(touch => touch.isOn(this.node) || this.closeSelf()))
  }

  override refresh(category?: CategoryRow): void {
    if (!category) return
    this.title.text = category.data.name
    const things = DataAPI.getThingsOfCategory(category.data.classify)
    things.sort((a, b) => (a.sortIndex ?? 0) - (b.sortIndex ?? 0))
    this.rows.data = things.map(thing => ({ thing, category }))
  }
  override onDisable(): void {
    unsaved.save()
  }
}

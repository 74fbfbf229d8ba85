// The regalia of divine authority (神权). They can't be worn, but are raised in a window of their own.
import { DataAPI } from '../../core/DataAPI'
import type { ThingRow } from '../../items/tables'
import { PANEL_ID } from '../panels/PANEL_ID'
import UIManager from '../panels/UIManager'

/** The value of `otherIndex` of these pieces: `ItemIndex.shenQuan` of the later room `items`. */
const REGALIA = 10
/** The number of positions on each page of their window. */
const POSITIONS = 10

/** Whether an item is one of the regalia. */
export const isRegalia = (row: ThingRow | undefined): row is ThingRow => row?.otherIndex === REGALIA

/** Opens their window at the position of one of them. */
export function openRegalia({ putSpace = 0 }: ThingRow): void {
  const row = DataAPI.getShenQuanDataByPos(putSpace)
  if (!row) return
  // the tables count the pages from 1, the window from 0; both count the positions from 0, the tables through all pages
  const target = { type: Number(row.type) - 1, pos: Number(row.place) % POSITIONS }
  UIManager.instance?.showPanel(PANEL_ID.ShenQuanPanel, target)
}

import type { ViewPlayerInfo } from '../../../protocol/codec'
import { all } from '../../core/rowQueries'
import type { ItemIndex } from '../../items/things/ItemConst'
import { sysOpenManager } from '../../needs/sysOpenManager'
import type { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'
import type { Door } from './GearBoard'

interface Way {
  /** A closed system says what it takes. */
  system?: string
  /** What the window shows: without any such gear in the game nothing leads there. */
  gear?: ItemIndex
}

/** A button that opens a window about the same player, and closes it again. */
export function doorTo(
  text: string,
  panel: PANEL_ID,
  other: ViewPlayerInfo | null,
  { system, gear }: Way = {},
): Door[] {
  const isEmpty = gear !== undefined && !all('EquipCfg', { otherIndex: gear }).length
  if (!hasWindow(panel) || isEmpty) return []
  const open = () => {
    if (!system || sysOpenManager.isOpenById(system, false, true))
      UIManager.instance?.showOrHidePanel(panel, other)
  }
  return [{ text, open }]
}

import { DataAPI } from '../../core/DataAPI'
import { SULTTYPE } from '../../forging/bonus/suits'
import FumoPage from '../../forging/enchant/FumoPage'
import { tracks } from '../../forging/levels/tracks'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'

const track = tracks.divineEnchanting
/** The row of `LangCfg` with the rules. */
const RULES = 43

/** The page that enchants (附魔) the worn gear of gods and demons. */
export default class SMFumoView extends UIBase {
  readonly page = this.part('page', FumoPage)
  readonly btnSuit = this.button('btnSuit', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.EquipSultPanel, {
      type: SULTTYPE.fumo,
      weidu: track.container,
    }),
  )

  override refresh(): void {
    this.page.show(track, ['提示', DataAPI.getLang(RULES)])
    super.refresh()
  }
  override draw(): void {
    this.page.draw()
    this.btnSuit.node.active = this.page.boxRight.active
  }
}

import { CmdUtils } from '../../core/CmdUtils'
import { UIPanel } from '../../ui/panels/UIPanel'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import type { GameActivityRow } from '../tables'

/** A game that begins at its hour is open now, and this is the way. */
export default class ActivityPop extends UIPanel {
  readonly imgIcon = this.sprite('imgIcon')
  readonly txtName = this.label('txtName')
  readonly txtTime = this.label('txtTime')
  readonly btnGo = this.button('btnGo', () => this.#go())
  #row: GameActivityRow | undefined

  override refresh(id?: string | number | null): void {
    const row = ActiveConfigManager.getGameActivityById(String(id))
    if (!row) return
    this.#row = row
    const [, icon] = (row.nameRes && ActiveConfigManager.getActiveTitleUrl(row.id)) || []
    void this.imgIcon.load(icon ?? 'huodong')
    this.txtName.text = row.name ?? ''
    this.txtTime.text = row.openTime ?? ''
  }

  #go(): void {
    CmdUtils.doCmd(this.#row?.npcId)
    this.closeSelf()
  }
}

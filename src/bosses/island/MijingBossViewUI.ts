import { EventPage } from '../../activities/pages/EventPage'
import type { GameActivityRow } from '../../activities/tables'
import { DataAPI } from '../../core/DataAPI'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'

/** What the secret realm is, when it opens, and the way in. */
export default class MijingBossView extends EventPage {
  static override readonly className: string = 'MijingBossView'

  protected override readonly game = 'hd_kfmijing'
  protected override readonly host = PANEL_ID.BayedatingPanel

  protected override rules(row: GameActivityRow | undefined) {
    return [DataAPI.getLangArgs(65, row?.openTime ?? ''), DataAPI.getLang('36'), DataAPI.getLang('37')]
  }
}

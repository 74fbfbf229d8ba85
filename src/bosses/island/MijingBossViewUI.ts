import { EventPage } from '../../activities/pages/EventPage'
import type { GameActivityRow } from '../../activities/tables'
import { DataAPI } from '../../core/DataAPI'
import { rows } from '../../core/rowQueries'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { StandRow } from './StandRow'

const MAP = 'm83101'
/** The ids in `LangCfg` of its rules: hours, bosses, and prizes. */
const [HOURS, BOSSES, PRIZES] = [65, 36, 37]

/** The page of the secret realm (BOSS秘境): its lords, its hours, and the way in. */
export default class MijingBossView extends EventPage {
  static override readonly className: string = 'MijingBossView'

  protected override readonly activityId = 'hd_kfmijing'
  /** The hall of events, which may be open, too. The window with this page closes by itself when the map changes. */
  protected override readonly host = PANEL_ID.BayedatingPanel

  readonly lords = this.list('lords', StandRow)

  override draw(): void {
    super.draw()
    const all = rows('MonsterCfg')
    this.lords.data = all.filter(({ mapId }) => mapId === MAP).map(({ id }) => id)
  }

  protected override rules(row: GameActivityRow | undefined) {
    return [DataAPI.getLangArgs(HOURS, row?.openTime ?? ''), DataAPI.getLang(BOSSES), DataAPI.getLang(PRIZES)]
  }
}

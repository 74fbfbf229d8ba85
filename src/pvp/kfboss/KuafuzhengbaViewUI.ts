import { EventPage } from '../../activities/pages/EventPage'
import { StandRow } from '../../bosses/island/StandRow'
import { DataManager } from '../../config/DataManager'
import { DataAPI } from '../../core/DataAPI'
import { rows } from '../../core/rowQueries'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'

const GAME = 'hd_kfboss'
/** The ids in `LangCfg` of its rules: hours, enemies, and prizes. */
const RULES = [38, 39, 40]

/** The page of the contest between the servers (跨服争霸): its rules, its hours, and its monsters. */
export default class KuafuzhengbaView extends EventPage {
  static override readonly className: string = 'KuafuzhengbaView'

  protected override readonly activityId = GAME
  protected override readonly host = PANEL_ID.BayedatingPanel
  // the index in the event's maps: the first one is the cross-server city
  protected override readonly mapIndex = 1
  protected override readonly captions = ['基本规则', '战斗规则', '奖励规则']

  readonly lords = this.list('lords', StandRow)

  override draw(): void {
    super.draw()
    const map = DataManager.getData('ActiveCfg', GAME)?.mapId?.[this.mapIndex]
    const all = rows('MonsterCfg')
    this.lords.data = all.filter(({ mapId }) => mapId === map).map(({ id }) => id)
  }

  protected override rules() {
    return RULES.map(row => DataAPI.getLang(row))
  }
}

import { EventPage } from '../../../activities/pages/EventPage'
import { DataAPI } from '../../../core/DataAPI'
import { PANEL_ID } from '../../../ui/panels/PANEL_ID'

/** The rows of `LangCfg` with the three rules. */
const RULES = [47, 48, 49]

/** The page about the guild trial, with its rules, its hours and the entrance. */
export default class FamilyTrialView extends EventPage {
  protected override readonly activityId = 'hd_familytrial'
  protected override readonly host = PANEL_ID.FamilyTrialPanel

  protected override rules() {
    return RULES.map(id => DataAPI.getLang(id))
  }
}

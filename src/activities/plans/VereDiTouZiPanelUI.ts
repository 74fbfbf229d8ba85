import { ACTIVE_IDS } from '../../config/enums'
import { caches } from '../checks/caches'
import { PlanHall } from './PlanHall'

/** The window of the investment plans for players in the lands of gods and demons (神魔投资). */
export default class VereDiTouZiPanel extends PlanHall {
  protected readonly home = ACTIVE_IDS.Activity_SM_tzhd
  protected readonly system = 'so_shenmotouzi'

  protected openPlans(): readonly string[] {
    return caches.smtouziIsShow?.map(({ id }) => id) ?? []
  }
}

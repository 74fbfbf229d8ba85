import { ACTIVE_IDS } from '../../config/enums'
import { caches } from '../checks/caches'
import { PlanHall } from './PlanHall'

/** Investments for those who have come to the land of gods and demons. */
export default class VereDiTouZiPanel extends PlanHall {
  protected readonly home = ACTIVE_IDS.Activity_SM_tzhd
  protected readonly system = 'so_shenmotouzi'

  protected openPlans(): readonly string[] {
    return caches.smtouziIsShow?.map(({ id }) => id) ?? []
  }
}

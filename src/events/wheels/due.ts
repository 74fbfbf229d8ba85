import { ActiveManager } from '../../activities/state/ActiveManager'
import { OWN } from '../../activities/state/own'
import { ACTIVE_STATUS } from '../../config/enums'

const { Active_CanGet, Active_NotGet } = ACTIVE_STATUS

/** The tab of a wheel has a dot while something can be drawn. */
export function noteDue(activity: string | undefined, isDue: boolean): void {
  if (activity)
    ActiveManager.instance.updateSubActiveStatus(activity, OWN, isDue ? Active_CanGet : Active_NotGet, {
      tells: true,
    })
}

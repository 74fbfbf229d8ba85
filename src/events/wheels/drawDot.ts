import { ActiveManager } from '../../activities/state/ActiveManager'
import { ANY_REWARD } from '../../activities/state/anyReward'
import { ACTIVE_STATUS } from '../../config/enums'

const { Active_CanGet, Active_NotGet } = ACTIVE_STATUS

/** Lights the red dot on the tab of a wheel or lottery while the player can draw. */
export function updateDrawDot(activity: string | undefined, canDraw: boolean): void {
  if (!activity) return
  const status = canDraw ? Active_CanGet : Active_NotGet
  ActiveManager.instance.updateSubActiveStatus(activity, ANY_REWARD, status, { notifies: true })
}

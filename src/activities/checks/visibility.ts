// The conditions under which rewards and gift bags are shown (`showConditions`). The same code means one thing for a
// reward, and another for a gift bag.
import { ACTIVE_STATUS, CHILD_ACTIVITY_SHOW } from '../../config/enums'
import { GameUtils } from '../../core/GameUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import { ActiveManager } from '../state/ActiveManager'

type Cell = string | number
type Parameters = readonly (readonly Cell[])[]

const { Active_CanGet, Active_HasGet } = ACTIVE_STATUS

/** Whether the player has reached a reward, claimed or not. */
function isReached(activity: Cell | undefined, reward: Cell | undefined): boolean {
  const status = ActiveManager.instance.getSubActiveStatus(String(activity), String(reward))
  return status === Active_CanGet || status === Active_HasGet
}

/** The conditions of rewards, by their codes. */
const conditions: Record<string, (pars: readonly Cell[]) => boolean> = {
  /** The player has reached another reward. */
  1: ([activity, reward]) => isReached(activity, reward),
  /** The server's time, in seconds, is within a range. */
  2([from, to]) {
    const now = ServerTimeUtils.getSvrTime()
    return now >= Number(from) * 1000 && now <= Number(to) * 1000
  },
  /** The player has reached one of several other rewards. */
  3: ([activity, ...rewards]) => rewards.some(reward => isReached(activity, reward)),
}

/** Whether all `showConditions` of a reward are met. Unknown conditions don't hide it. */
export function checkIsShowSubOpenActivity(activity: string, reward: string): boolean {
  const { showConditions = [], showConditionsPars = [] } =
    ActiveConfigManager.getOpenSvrSubActive(activity, reward) ?? {}
  return showConditions.every((condition, i) => conditions[condition]?.(showConditionsPars[i] ?? []) ?? true)
}

/**
 * Whether a gift bag with `showConditions` is shown. They have only one code, for bags that need a partner's skin: the
 * player must own the skin whose id is the first parameter.
 */
export const checkShowConditions = (showConditions: readonly Cell[], pars: Parameters = []): boolean =>
  showConditions.some(
    (condition, i) =>
      String(condition) === CHILD_ACTIVITY_SHOW.PARTENT_SKIL_HH &&
      GameUtils.getServerSkinData(pars[i]?.[0] ?? '').lv > 0,
  )

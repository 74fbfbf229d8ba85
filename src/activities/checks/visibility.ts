// Rewards that show only once something else has come true.
import { ACTIVE_STATUS, CHILD_ACTIVITY_SHOW } from '../../config/enums'
import { GameUtils } from '../../core/GameUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import { ActiveManager } from '../state/ActiveManager'

type Cell = string | number
type Parameters = readonly (readonly Cell[])[]

const { Active_CanGet, Active_HasGet } = ACTIVE_STATUS

function isReached(activity: Cell | undefined, reward: Cell | undefined): boolean {
  const status = ActiveManager.instance.getSubActiveStatus(String(activity), String(reward))
  return status === Active_CanGet || status === Active_HasGet
}

const conditions: Record<string, (pars: readonly Cell[]) => boolean> = {
  /** Another reward was reached. */
  1: ([activity, reward]) => isReached(activity, reward),
  /** It is time, in seconds of the server. */
  2([from, to]) {
    const now = ServerTimeUtils.getSvrTime()
    return now >= Number(from) * 1000 && now <= Number(to) * 1000
  },
  /** One of two others was reached. */
  3: ([activity, ...rewards]) => rewards.slice(0, 2).some(reward => isReached(activity, reward)),
}

/** All conditions of the reward hold. */
export function checkIsShowSubOpenActivity(activity: string, reward: string): boolean {
  const { showConditions = [], showConditionsPars = [] } =
    ActiveConfigManager.getOpenSvrSubActive(activity, reward) ?? {}
  return showConditions.every((condition, i) => conditions[condition]?.(showConditionsPars[i] ?? []) ?? true)
}

/** Gifts read the same columns in their own way: the player owns the partner's skin that is named first. */
export const checkShowConditions = (wanted: readonly Cell[] = [], pars: Parameters = []): boolean =>
  wanted.some(
    (condition, i) =>
      String(condition) === CHILD_ACTIVITY_SHOW.PARTENT_SKIL_HH &&
      GameUtils.getServerSkinData(pars[i]?.[0] ?? '').lv > 0,
  )

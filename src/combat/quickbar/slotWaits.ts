// The cooldowns that quick bar slots show.
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { ItemManager } from '../../items/things/ItemManager'
import type { QuickBarEntry } from '../../world/player/SelfData'
import { CDManager } from '../skills/CDManager'
import { SkillManager } from '../skills/SkillManager'
import { CellType } from './QuickBarManager'

type Id = string | number

/** A running cooldown in ms. */
export interface Cooldown {
  left: number
  total: number
  /** Whether this is the public cooldown after another skill, not the slot's own. */
  isShared?: boolean
}

const timeLeft = (endTime: number): number => endTime - ServerTimeUtils.clientTime

/** The cooldown that an item shares with its group. Equipment has none. */
function groupOf(id: Id): { key: string; time: number } | undefined {
  const row = ItemManager.isEquipment(id) ? undefined : ItemManager.getItemConfigById(id)
  return row && { key: String(row.useCD ?? id), time: row.useCDPars ?? 0 }
}

/** The cooldown that is running for a slot. */
export function cooldownOf({ type, id = '' }: QuickBarEntry): Cooldown | null {
  if (type === CellType.ITEM_CELL) {
    const group = groupOf(id)
    return group && !CDManager.isEnd(group.key)
      ? { left: CDManager.getLeftTime(group.key), total: group.time }
      : null
  }
  const skill = SkillManager.getSkill(id)
  // passive skills, which wait for no others, show no cooldown
  const left = skill?.model.waitPCD === 1 ? timeLeft(skill.cdEndTime) : 0
  return skill && left > 0 ? { left, total: skill.model.cd } : null
}

/**
 * The cooldown that starts for a slot when a skill is used. All other skills wait `shared` ms. Null if the slot isn't
 * affected.
 */
export function cooldownAfterCast(
  { type, id = '' }: QuickBarEntry,
  used: Id,
  shared: number,
): Cooldown | null {
  const skill = type === CellType.SKILL_CELL ? SkillManager.getSkill(id) : undefined
  if (!skill) return null
  const left = timeLeft(skill.cdEndTime)
  const isOwn = Number(used) === Number(id)
  if (isOwn && left >= shared) return { left, total: skill.model.cd }
  const isWaiting = isOwn || (skill.model.waitPCD === 1 && left < shared && shared > 0)
  return isWaiting ? { left: shared, total: shared, isShared: true } : null
}

/**
 * The cooldown that starts for a slot when an item is used, whose cooldown runs under `key`. Null if it isn't
 * affected.
 */
export function cooldownAfterUse({ type, id = '' }: QuickBarEntry, used: Id, key: Id): Cooldown | null {
  const group = type === CellType.ITEM_CELL ? groupOf(id) : null
  if (!group) return null
  if (String(used) === String(id)) return { left: group.time, total: group.time }
  return String(key) === group.key ? { left: CDManager.getLeftTime(key), total: group.time } : null
}

// What the player knows of what guides show: it is shown once, and never to who has found it alone.
import { DataManager } from '../../config/DataManager'
import { UserConst } from '../../config/UserConst'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { isTouched } from '../../engine/page/reach'
import type { Touch } from '../../engine/touch'
import { Condition } from './tables'
import { targetOf } from './targets'

const known = (): string[] =>
  UserConfigManager.getConfigVal(UserConst.guideKnown, '').split(',').filter(Boolean)

export const isNew = (stepId: string): boolean => !known().includes(stepId)

export function learn(stepId: string): void {
  if (isNew(stepId)) UserConfigManager.setConfig(UserConst.guideKnown, [...known(), stepId].join(','))
}

/** The steps that are shown to beginners only. */
export function lessons(): Set<string> {
  const rows = DataManager.getDatas('GuideCfg') ?? []
  const conditions = rows.flatMap(({ checkGroup = [] }) => checkGroup.flat())
  return new Set(conditions.flatMap(([kind, stepId]) => (kind === Condition.isNew ? [stepId] : [])))
}

/** Whoever touches by itself what a step would point at needs no hand. */
export function watchTouch(touch: Touch, steps: Iterable<string>): void {
  for (const stepId of steps) {
    const row = isNew(stepId) && DataManager.getData('GuideArrowCfg', stepId)
    const target = row && targetOf(row)
    if (target && isTouched(target, touch)) learn(stepId)
  }
}

// Raises the guides when something happens, and takes them away when they have nothing more to say.
import { DataManager } from '../../config/DataManager'
import { isTyping } from '../../engine/page/input'
import type { Touch } from '../../engine/touch'
import { holds, isAtRest } from './conditions'
import GuideComp from './GuideComp'
import { learn, lessons, watchTouch } from './lessons'
import { Action, type GuideRow, Trigger } from './tables'

/** Seconds between two looks at what goes on. */
export const BEAT = 0.5
/** Seconds in which a step has been read. */
const READ = 2
/** Seconds for which a guide may be out of sight before another one takes its place. */
const PATIENCE = 3
/** Seconds for which the game tells of a new feature and shows its button. */
const NEWS = 5

type Id = string

/** By the kinds of their triggers. */
export const guideData = new Map<Trigger, Map<Id, GuideRow>>()
/** The guides that rows have raised, with their first steps. */
const raised = new Map<GuideComp, { stepId: string; row: GuideRow }>()
/** For how many seconds features have been open, of which the game tells first. */
const opened = new Map<string, number>()
let steps = new Set<string>()
let rest = 0

export function buildIndex(): void {
  guideData.clear()
  for (const [id, row] of inOrder(DataManager.getDataMap('GuideCfg')))
    for (const [kind] of row.trigger ?? []) {
      const known = guideData.get(kind) ?? new Map<Id, GuideRow>()
      guideData.set(kind, known.set(id, row))
    }
  steps = lessons()
}

/** Whole numbers first, by their size. */
function inOrder(rows: ReadonlyMap<Id, GuideRow>): [Id, GuideRow][] {
  const isNumber = ([id]: [Id, unknown]) => /^(0|[1-9]\d*)$/.test(id)
  const all = [...rows]
  return [
    ...all.filter(isNumber).sort(([a], [b]) => Number(a) - Number(b)),
    ...all.filter(entry => !isNumber(entry)),
  ]
}

const matches: Record<Trigger, (wanted: string | undefined, value: string) => boolean> = {
  [Trigger.level_change]: () => false,
  [Trigger.open_dlg]: (wanted, value) => wanted === value,
  [Trigger.money]: () => true,
  [Trigger.mapenter]: () => true,
  [Trigger.system]: (wanted, value) => wanted === value,
  [Trigger.skill]: () => true,
  [Trigger.revived]: () => true,
  [Trigger.idle]: (wanted, value) => wanted === value,
  [Trigger.item]: (wanted, value) => wanted === value,
}

export function triggerGuildByType(kind: Trigger, value: string | number): void {
  const rows = guideData.get(kind)
  if (!rows) return
  tidy()
  for (const [id, { trigger = [] }] of rows) {
    const row = DataManager.getData('GuideCfg', id)
    if (row && trigger.some(([own, wanted]) => matches[own]?.(wanted, String(value))) && holds(row)) act(row)
  }
}

const isLost = (guide: GuideComp): boolean => !guide.isInSight && guide.unseen >= PATIENCE

function act(row: GuideRow): void {
  for (const [kind, stepId] of row.doThing) {
    if (kind !== Action.showArrow) continue
    const other = GuideComp.living(stepId)
    if (other && !isLost(other)) continue
    // one that waits in vain keeps nobody from being led elsewhere
    GuideComp.removeGuide(stepId)
    const guide = GuideComp.showGuide(stepId)?.getComponent(GuideComp)
    if (guide) raised.set(guide, { stepId, row })
  }
}

/** What is done, or can't be done any more, needs no hand. */
function tidy(): void {
  for (const [guide, { stepId, row }] of [...raised]) {
    const isFirst = guide.dataSource?.id === stepId
    if (guide.isValid && (isFirst ? holds(row) : !isLost(guide))) continue
    raised.delete(guide)
    if (steps.has(stepId) && guide.seen >= READ) learn(stepId)
    if (!guide.isValid) continue
    GuideComp.removeGuide(stepId)
    if (!guide.isIgnored && holds(row)) act(row)
  }
}

export function onSystemOpen({ id, parentId }: { id: string; parentId?: string }): void {
  opened.set(parentId || id, 0)
}

export function beat(): void {
  tidy()
  for (const [id, seconds] of [...opened]) {
    opened.set(id, seconds + BEAT)
    if (seconds < NEWS) continue
    opened.delete(id)
    triggerGuildByType(Trigger.system, id)
  }
  const before = Math.floor(rest)
  rest = isAtRest() && !isTyping() ? rest + BEAT : 0
  if (Math.floor(rest) > before) triggerGuildByType(Trigger.idle, Math.floor(rest))
}

export function onKey(): void {
  rest = 0
}

export function onTouch(touch: Touch): void {
  rest = 0
  watchTouch(touch, steps)
}

export function forget(): void {
  for (const guide of raised.keys()) guide.node.destroy()
  raised.clear()
  opened.clear()
  rest = 0
}

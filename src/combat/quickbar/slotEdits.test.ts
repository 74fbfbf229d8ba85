import { expect, test } from 'vitest'
import { ITEM } from '../../../content/items/ids'
import { ProtoId } from '../../../protocol/ids'
import { JOB } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { addPlayer, logOf, useFights } from '../fights.fixture'
import { SKILL } from '../skills/skills.fixture'
import { CellType, firstItems, QuickBarManager } from './QuickBarManager'
import { SlotEdits } from './slotEdits'

useFights()

/** Begins to edit a bar with these skills or items. */
function edit(type: CellType, slots: [slot: number, id: string | number][]): SlotEdits {
  addPlayer(JOB.ZHANSHI, [SKILL.slash])
  for (const [slot, id] of slots) GameAPI.me.quickBarList[slot] = { index: slot, type, id }
  const edits = new SlotEdits(type)
  edits.begin()
  return edits
}
/** The ids of skills or items in `count` slots of the bar, beginning with `first`. Empty slots have ''. */
const idsIn = (first: number, count: number) =>
  Array.from({ length: count }, (_, i) => QuickBarManager.getQuickItemByIndex(first + i)?.id ?? '')

test('a skill that is put on another button leaves its old one, and the bar is saved once', () => {
  const edits = edit(CellType.SKILL_CELL, [
    [0, SKILL.slash],
    [3, SKILL.halfMoon],
    [5, SKILL.thrust],
  ])
  const drawnBefore = logOf('REFRESH_QUICKCELL').length
  /** How often the bar has been sent to the server, and how often it has been drawn again. */
  const saves = () => [logOf(ProtoId.C_513).length, logOf('REFRESH_QUICKCELL').length - drawnBefore]
  edits.save()
  expect(saves()).toEqual([0, 0])
  // it is there already
  expect(edits.put(3, SKILL.halfMoon)).toBe(false)
  expect(edits.put(5, SKILL.halfMoon)).toBe(true)
  expect(edits.put(2, SKILL.slash)).toBe(true)
  // the bar doesn't change before `save`
  expect(idsIn(0, 6)).toEqual([SKILL.slash, '', '', SKILL.halfMoon, '', SKILL.thrust])
  edits.save()
  edits.save()
  expect(idsIn(0, 6)).toEqual(['', '', SKILL.slash, '', '', SKILL.halfMoon])
  expect(saves()).toEqual([1, 1])
})

test('a slot that is emptied is empty on the bar too', () => {
  const edits = edit(CellType.SKILL_CELL, [[3, SKILL.halfMoon]])
  // this one is empty already
  expect(edits.empty(2)).toBe(false)
  expect(edits.empty(3)).toBe(true)
  edits.save()
  expect(idsIn(0, 4)).toEqual(['', '', '', ''])
})

test('a reset restores the default items, also after further changes', () => {
  const lastSlot = 24
  const edits = edit(CellType.ITEM_CELL, [[lastSlot, ITEM.homeStone]])
  edits.reset(firstItems)
  edits.put(3, ITEM.manaPotion)
  edits.reset(firstItems)
  edits.save()
  expect(idsIn(20, 5)).toEqual([...firstItems, '', ''])
  const [sent] = logOf(ProtoId.C_513).map(([, body]) => (body as { list: object[] }).list)
  expect(sent?.at(-1)).toEqual({ type: CellType.ITEM_CELL, index: lastSlot })
})

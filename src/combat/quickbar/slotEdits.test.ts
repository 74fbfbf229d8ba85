import { expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { JOB } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { addPlayer, logOf, useFights } from '../fights.fixture'
import { SKILL } from '../skills/skills.fixture'
import { CellType, firstItems, QuickBarManager } from './QuickBarManager'
import { SlotEdits } from './slotEdits'

useFights()

function edit(type: CellType, slots: [slot: number, id: string][]): SlotEdits {
  addPlayer(JOB.ZHANSHI, [SKILL.slash])
  for (const [slot, id] of slots) GameAPI.me.quickBarList[slot] = { index: slot, type, id }
  const edits = new SlotEdits(type)
  edits.begin()
  return edits
}
const idsIn = (from: number, count: number) =>
  Array.from({ length: count }, (_, i) => QuickBarManager.getQuickItemByIndex(from + i)?.id ?? '')

test('a skill that is put on another button leaves its old one, and the bar is saved once', () => {
  const edits = edit(CellType.SKILL_CELL, [
    [0, '10000'],
    [3, '10010'],
    [5, '10030'],
  ])
  const saves = () => [logOf(ProtoId.C_513).length, logOf('REFRESH_QUICKCELL').length - first]
  const first = logOf('REFRESH_QUICKCELL').length
  edits.save()
  expect(saves()).toEqual([0, 0])
  expect([edits.put(3, SKILL.halfMoon), edits.put(5, SKILL.halfMoon), edits.put(2, SKILL.slash)]).toEqual([
    false,
    true,
    true,
  ])
  // the bar doesn't change before `save`
  expect(idsIn(0, 6)).toEqual(['10000', '', '', '10010', '', '10030'])
  edits.save()
  edits.save()
  expect(idsIn(0, 6)).toEqual(['', '', SKILL.slash, '', '', SKILL.halfMoon])
  expect(saves()).toEqual([1, 1])
})

test('a slot that is emptied is empty on the bar too', () => {
  const edits = edit(CellType.SKILL_CELL, [[3, '10010']])
  expect([edits.empty(2), edits.empty(3)]).toEqual([false, true])
  edits.save()
  expect(idsIn(0, 4)).toEqual(['', '', '', ''])
})

test('a reset restores the default items, also after further changes', () => {
  const edits = edit(CellType.ITEM_CELL, [[24, '290401']])
  edits.reset(firstItems)
  edits.put(3, '290002')
  edits.reset(firstItems)
  edits.save()
  expect(idsIn(20, 5)).toEqual([...firstItems, '', ''])
  const [sent] = logOf(ProtoId.C_513).map(([, body]) => (body as { list: object[] }).list)
  expect(sent?.at(-1)).toEqual({ type: CellType.ITEM_CELL, index: 24 })
})

import { expect, test } from 'vitest'
import { player, put } from '../../core/tables.fixture'
import { getActivitysByShow, getQuickDatas } from './queries'

test('activities are hidden by any mark but 0', () => {
  put(
    'ActiveCfg',
    { id: 'a' },
    { id: 'b', isHide: '0' },
    { id: 'c', isHide: 0 },
    { id: 'd', isHide: 1 },
    { id: 'e', isHide: 'x' },
  )
  expect(getActivitysByShow().map(row => row.id)).toEqual(['a', 'b', 'c'])
})

test('quick links up to the level of the player, by kind', () => {
  put(
    'QuickLinkCfg',
    { type: 2, openlv: 1, n: 1 },
    { type: 1, openlv: 9, n: 2 },
    { type: 2, openlv: 50, n: 3 },
    { type: 3, openlv: 51 },
  )
  player({ level: 50 })
  const [types, links] = getQuickDatas()
  expect(types).toEqual([2, 1])
  expect(links.get(2)?.map(row => row.n)).toEqual([1, 3])
})

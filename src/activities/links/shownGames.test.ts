import { expect, test } from 'vitest'
import { put } from '../../core/tables.fixture'
import { getActivitysByShow } from './shownGames'

test('games are shown only if `isHide` is missing or 0, as a number or as a text', () => {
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

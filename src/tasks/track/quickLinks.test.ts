import { expect, test } from 'vitest'
import { put, setPlayer } from '../../core/tables.fixture'
import { getQuickDatas, lineOf } from './quickLinks'

test('returns the quick links up to the player’s level, grouped by type', () => {
  put(
    'QuickLinkCfg',
    { type: 2, openlv: 1, typeName: '打宝', title: '森林', cmd: ['goto', 'm2'] },
    { type: 1, openlv: 9, typeName: '城里', title: '铁匠' },
    { type: 2, openlv: 50, typeName: '打宝', title: '地宫' },
    { type: 3, openlv: 51, typeName: '', title: '' },
  )
  setPlayer({ level: 50 })
  const [types, links] = getQuickDatas()
  expect(types).toEqual([2, 1])
  const line = lineOf(links.get(2) ?? [])
  expect(line.replace(/<[^>]+>/g, '')).toBe('打宝 森林 地宫')
  expect(line).toContain('["goto","m2"]')
})

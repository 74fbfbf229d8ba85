import { expect, test } from 'vitest'
import { findRow } from '../tables'
import { entries } from './guide'

test('each system in the guide has a link to its window', () => {
  const text = entries.map(({ par1 = '' }) => par1).join()
  const systems = [...text.matchAll(/param='"(\w+)"'/g)].map(([, id = '']) => id)
  expect(systems.length).toBeGreaterThan(10)
  expect(systems.filter(id => !findRow('SysOpenCfg', id)?.cmd?.length)).toEqual([])
})

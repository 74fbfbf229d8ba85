import { expect, test } from 'vitest'
import { PANEL_ID } from './PANEL_ID'
import { prefabUrls } from './registry'

test('has a prefab for each panel except for two, and for nothing else', () => {
  const ids = Object.values(PANEL_ID)
  expect(ids.filter(id => !prefabUrls[id])).toEqual(['ReliveUI', 'YuanShenView'])
  expect(Object.keys(prefabUrls).filter(id => !(ids as string[]).includes(id))).toEqual([])
})

import { expect, test } from 'vitest'
import { PANEL_ID } from './PANEL_ID'
import { prefabUrls } from './registry'

test('lists a prefab for each panel except for two, and for nothing else', () => {
  const ids: string[] = Object.values(PANEL_ID)
  const listed = Object.keys(prefabUrls)
  expect(ids.filter(id => !listed.includes(id))).toEqual(['ReliveUI', 'YuanShenView'])
  expect(listed.filter(id => !ids.includes(id))).toEqual([])
})

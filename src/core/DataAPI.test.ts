import { expect, test } from 'vitest'
import { DataAPI } from './DataAPI'
import { put } from './tables.fixture'

test('texts are filled in order', () => {
  put('LangCfg', { id: '10', value: '第%s赛季 %s' }, { id: '11', value: '' })
  expect(DataAPI.getLangArgs(10, 3, '%s')).toBe('第3赛季 %s')
  expect(DataAPI.getLangArgs(11, 3)).toBe('')
})

test('a collectable thing stands in for a monster', () => {
  put('MonsterCfg', { id: 1, name: 'wolf' })
  put('CollectCfg', { id: 1, name: 'no' }, { id: 2, name: 'herb' })
  expect([1, '2', 3].map(id => DataAPI.getMonsterData(id)?.name)).toEqual(['wolf', 'herb', undefined])
})

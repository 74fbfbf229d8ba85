import { expect, test } from 'vitest'
import { DataAPI } from './DataAPI'
import { put } from './tables.fixture'

test('fills the placeholders of a text in order', () => {
  put('LangCfg', { id: '10', value: '第%s赛季 %s' }, { id: '11', value: '' })
  expect(DataAPI.getLangArgs(10, 3, '%s')).toBe('第3赛季 %s')
  expect(DataAPI.getLangArgs(11, 3)).toBe('')
})

test('finds a collectable item if there is no monster with the id', () => {
  put('MonsterCfg', { id: 1, name: 'wolf' })
  put('CollectCfg', { id: 1, name: 'no' }, { id: 2, name: 'herb' })
  expect([1, '2', 3].map(id => DataAPI.getMonsterData(id)?.name)).toEqual(['wolf', 'herb', undefined])
})

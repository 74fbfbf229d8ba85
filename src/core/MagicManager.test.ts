import { beforeEach, expect, test } from 'vitest'
import { DataManager } from '../config/DataManager'
import type { SelfData } from '../world/player/SelfData'
import { GameAPI } from './GameAPI'
import { MagicManager } from './MagicManager'

const WARRIOR = 0
const MAGE = 1
const TAOIST = 2
const setJob = (job: number) => {
  GameAPI.selfData = { job } as SelfData
}
beforeEach(() => {
  setJob(WARRIOR)
  DataManager.setTable('ItemMACfg', [
    ['hpValue', { id: 'hpValue', name: '生命', sysColor: '#ff0000' }],
    ['baoJiRate', { id: 'baoJiRate', name: '暴击', isPercent: 1 }],
    ['any', { id: 'any', name: '刀#杖#剑' }],
    ...MagicManager.jobAttIds.map(id => [id, { id, name: id }] as const),
  ])
})

// the value of a mage: "1#2#3" and a list of three have one for each job, "10,20" is a range
test.each([
  ['baoJiRate', 0.07, '7%'],
  ['baoJiRate', [0.05, 0.1], '5%-10%'],
  ['hpValue', 120, '120'],
  ['hpValue', '10,20', '10-20'],
  ['hpValue', '1#2#3', '2'],
  ['hpValue', ['1#5', '2#6'], '5-6'],
  ['hpValue', [10, '20,30', 40], '20-30'],
])('%s of %j reads %s', (id, value, text) => {
  setJob(MAGE)
  expect(MagicManager.getMagicAttrTxt(id, value, { onlyValue: true })).toBe(text)
})

test("writes attributes joined or coloured, with the name for the player's job", () => {
  const { getMagicAttrTxt } = MagicManager
  const names = [WARRIOR, MAGE, TAOIST].map(job => {
    setJob(job)
    return getMagicAttrTxt('any', 1, { join: ':' })
  })
  expect(names).toEqual(['刀:1', '杖:1', '剑:1'])
  expect(getMagicAttrTxt('hpValue', 5, { valueColor: '#00ff00' })).toBe(
    '<color=#ff0000>生命：</color><color=#00ff00>5</color>',
  )
  expect(getMagicAttrTxt('none', 5)).toBe('没有配置none')
})

test('compares the attack of a level only for the job that it is for', () => {
  const compareAttack = () => MagicManager.getCompareMagicAttr([], [], ['pAttackValue'], [50])
  expect(compareAttack()).toEqual([{ name: 'pAttackValue', value: '0', change: '50', sysColor: '' }])
  setJob(MAGE)
  expect(compareAttack()).toEqual([])
})

test('compares the attributes of two levels that players may see', () => {
  const HIDDEN = 'realMoveSpeed'
  expect(MagicManager.getCompareMagicAttr(['hpValue', HIDDEN], ['10,20', 1], ['hpValue'], ['15,30'])).toEqual(
    [{ name: '生命', value: '10-20', change: '5-10', sysColor: '#ff0000' }],
  )
  // an attribute without a next value shows no change
  expect(MagicManager.getCompareMagicAttr([], [], ['hpValue'], [0])).toEqual([
    { name: '生命', value: '0', sysColor: '#ff0000' },
  ])
})

test('increases all numbers of a value by a rate', () => {
  expect(MagicManager.getRateMagic('10,20#30,40', 0.5)).toBe('15,30#45,60')
})

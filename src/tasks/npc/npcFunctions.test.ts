import { expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { NetAPI } from '../../core/net/NetAPI'
import { sysOpenManager } from '../../needs/sysOpenManager'
import UIManager from '../../ui/panels/UIManager'
import type { NpcRow } from '../../world/tables'
import { showNpcFun } from './npcFunctions'

test('a townsperson opens its windows up to the first that is locked, and only for who still stands there', () => {
  const opened: unknown[] = []
  UIManager.instance = { showPanel: (...args: unknown[]) => opened.push(args) } as unknown as UIManager
  DataManager.setTable('NpcFunCfg', [
    ['talk', { id: 'talk', openName: ['NpcPanel', ''] }],
    ['quiet', { id: 'quiet' }],
    ['shop', { id: 'shop', openName: ['ShopPanel', '2'] }],
    ['forge', { id: 'forge', openName: ['ForgePanel', ''] }],
  ])
  vi.spyOn(sysOpenManager, 'checkIsOpen').mockImplementation(panel => panel !== 'ForgePanel')
  const list = ['talk', 'gone', 'quiet', 'shop', 'forge', 'talk'].map(strValue => ({ strValue }))
  const answer = (id: string, result: number) =>
    vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((_id, _body, callback) => {
      ;(callback as (reply: unknown, result: number) => void)({ id, list }, result)
    })
  const elder = { id: 'elder' } as NpcRow
  answer('smith', 0)
  showNpcFun(elder)
  answer('elder', 1)
  showNpcFun(elder)
  expect(opened).toEqual([])
  answer('elder', 0)
  showNpcFun(elder, 'm2')
  expect(opened).toEqual([
    ['NpcPanel', { par1: '', par2: 'elder', par3: 'm2' }],
    ['ShopPanel', { par1: '2', par2: 'elder', par3: 'm2' }],
  ])
  UIManager.instance = null
  vi.restoreAllMocks()
})

import { beforeEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { CmdUtils } from '../../core/CmdUtils'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { loop } from '../../engine/loop'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import type NpcPanel from './NpcPanelUI'
import type NpcSelectdMapPanel from './NpcSelectdMapPanelUI'
import NpcTransferPanel from './NpcTransferPanelUI'
import { answers, bus, open, pass, recorded, setTable, tap, textOf, useWindows } from './panels.fixture'

useWindows()

const isOpen = (id: PANEL_ID) => UIManager.instance?.isOpened(id)
const { NpcPanel: TALK, NpcSelectdMapPanel: CHOICE, NpcTransferPanel: TELEPORTER } = PANEL_ID

/** The function of townspeople who exchange points for honour. */
const EXCHANGE = 't284'

beforeEach(() => {
  setTable('NpcCfg', [
    { id: 'healer', name: '药师', resId: 1, transferId: 't9' },
    { id: 'keeper', name: '守墓人', resId: 1 },
    { id: 'hermit', name: '隐士', resId: 1, npcFun: EXCHANGE },
  ])
  setTable('NpcFunParCfg', [
    {
      id: '1',
      npcid: 'healer',
      desc: '气色不好',
      fun2: '恢复',
      funpar2: ['zhiliao'],
      fun3: '洗名',
      funpar3: ['hongming'],
      fun4: '告辞',
      funpar4: ['close'],
    },
    { id: '2', npcid: 'keeper', desc: '……', fun1: '下去', funpar1: ['entercopymap', 'm3'] },
    { id: '3', npcid: 'hermit', desc: '……', fun1: '兑换', funpar1: ['rongyu'] },
  ])
  setTable('MapEnterCfg', [{ id: 'keeper', mapIds: ['m2', 'm3', 'm4'] }])
  setTable('MapCfg', [
    { id: 'm1', name: '青石城', resId: '1', canFlyOut: 1 },
    { id: 'm2', name: '落霞原', resId: '2', transferId: 't2' },
    { id: 'm3', name: '幽冥洞', resId: '3', isSpecial: 1, MapClosed: 8 },
    { id: 'm4', name: '九霄城', resId: '4', transferId: 't4' },
  ])
  const rules = (id: string, ...list: [string, number][]) => ({
    id,
    text1: '',
    text2: `${id}未开启`,
    mapIntoRules: list.map(([name]) => name),
    mapIntoRulesPars: list.map(([, value]) => value),
  })
  setTable('MapPublicCfg', [
    rules('m1'),
    rules('m2', ['checkLv', 60], ['checkKaiFuDay', 30]),
    rules('m3', ['checkLv', 20]),
    rules('m4', ['checkLv', 60], ['checkZhuanShengLv', 0]),
  ])
  vi.spyOn(ServerTimeUtils, 'getOpenServerDay').mockReturnValue(7)
})

/** Ms until the healer clears a red name for free. */
const untilFree = { left: '35000' }

test('a healer clears red names, for charms if the player doesn’t want to wait', async () => {
  answers[ProtoId.C_789] = untilFree
  answers[ProtoId.C_29] = { left: '0' }
  const panel = await open<NpcPanel>(TALK, { par2: 'healer' })
  const wash = panel.links[2]
  const links = () => panel.links.map(({ node }) => (node.active ? textOf(node) : ''))
  expect(textOf(panel.txtTitle.node)).toBe('药师')
  expect(links()).toEqual(['', '恢复', '消耗100灵符清除CD (35s)', '告辞'])
  pass(5)
  expect(links()[2]).toBe('消耗100灵符清除CD (30s)')

  recorded.length = 0
  // the server refuses: the player hasn't enough charms
  answers[ProtoId.C_788] = 6
  tap(wash?.node ?? null)
  // 1: he pays, so that he needn't wait
  expect(recorded).toEqual([[ProtoId.C_788, 1]])
  expect(links()[2]).toBe('消耗100灵符清除CD (30s)')
  answers[ProtoId.C_788] = { left: '0' }
  tap(wash?.node ?? null)
  expect(links()[2]).toBe('免费洗红名')
  tap(wash?.node ?? null)
  expect(recorded.at(-1)).toEqual([ProtoId.C_788, 0])
  expect(isOpen(TALK)).toBe(false)
})

test('after the wait a red name is cleared for free, even if the window was open all the time', async () => {
  answers[ProtoId.C_789] = untilFree
  const panel = await open<NpcPanel>(TALK, { par2: 'healer' })
  pass(37)
  expect(textOf(panel.links[2]?.node as never)).toBe('免费洗红名')
  tap(panel.links[2]?.node ?? null)
  expect(recorded.at(-1)).toEqual([ProtoId.C_788, 0])
})

test('a healer heals the player, and the conversation ends', async () => {
  const panel = await open<NpcPanel>(TALK, { par2: 'healer' })
  tap(panel.links[1]?.node ?? null)
  expect(recorded.at(-1)).toEqual(['notice', 'e_so_zhiliao1'])
  expect(isOpen(TALK)).toBe(false)
})

test('a late answer about one townsperson doesn’t close the window of the next', async () => {
  const panel = await open<NpcPanel>(TALK, { par2: 'healer' })
  const answersToCome: (() => void)[] = []
  vi.mocked(NetAPI.sendMsgCallBack).mockImplementation(
    (_id, _body, answer) =>
      void answersToCome.push(() => (answer as (reply: unknown, result: number) => void)({}, 0)),
  )
  tap(panel.links[1]?.node ?? null)
  await open(TALK, { par2: 'keeper' })
  for (const answer of answersToCome) answer()
  expect(recorded.at(-1)).toEqual(['notice', 'e_so_zhiliao1'])
  expect(isOpen(TALK)).toBe(true)
  expect(textOf(panel.txtTitle.node)).toBe('守墓人')
})

test('a link doesn’t open a window that is still locked', async () => {
  setTable('NpcFunParCfg', [
    { id: '1', npcid: 'keeper', desc: '……', fun1: '拍卖行', funpar1: ['open', 'AuctionPanel'] },
  ])
  const checkIsOpen = vi.spyOn(sysOpenManager, 'checkIsOpen').mockReturnValue(false)
  const openDlg = vi.spyOn(CmdUtils, 'openDlg').mockReturnValue()
  const panel = await open<NpcPanel>(TALK, { par2: 'keeper' })
  const link = panel.links[0]?.node ?? null
  tap(link)
  expect(openDlg).not.toHaveBeenCalled()
  checkIsOpen.mockReturnValue(true)
  tap(link)
  expect(openDlg).toHaveBeenCalledWith('AuctionPanel', undefined)
})

test('a hermit exchanges points for honour, if the player has any', async () => {
  const panel = await open<NpcPanel>(TALK, { par2: 'hermit' })
  const link = panel.links[0]?.node ?? null
  recorded.length = 0
  tap(link)
  expect(recorded).toEqual([])
  Object.assign(GameAPI.me, { mijingScore: 12, duihuanRongyu: 3 })
  bus.emit('MIJING_TRACK_UPDATE')
  expect(link && textOf(link).replaceAll(' ', '')).toBe('积分兑换荣誉（当前积分：12已兑换荣誉：3）')
  tap(link)
  expect(recorded).toEqual([[ProtoId.C_183], ['notice', '兑换成功']])
})

test('the window with the choice of maps opens and closes together with that of the townsperson', async () => {
  await open(TALK, { par2: 'keeper', par3: 'm3' })
  const choice = await open<NpcSelectdMapPanel>(CHOICE, { par2: 'keeper', par3: 'm3' })
  // the sign that is a lock in other lists marks the player's goal here (`par3`)
  const rows = () => choice.listCom.rows.map(({ Label, lock }) => `${Label.text}${lock.active ? '*' : ''}`)
  expect(rows()).toEqual(['落霞原', '幽冥洞*', '九霄城'])
  recorded.length = 0
  for (const row of choice.listCom.rows) tap(row.btn.node)
  // of the rules only that about the server's day has a message of its own
  expect(recorded).toEqual([
    ['notice', '开服第30天开启'],
    [ProtoId.C_457, 'm3'],
    ['notice', '条件不足，无法进入'],
  ])
  // from this day on the map "m3" is closed
  vi.mocked(ServerTimeUtils.getOpenServerDay).mockReturnValue(8)
  choice.refresh({ par2: 'keeper' })
  expect(rows()).toEqual(['落霞原', '九霄城'])

  await open(TALK, { par2: 'healer' })
  expect(isOpen(CHOICE)).toBe(false)
  await open(TALK, { par2: 'keeper' })
  await open(CHOICE, { par2: 'keeper' })
  UIManager.instance?.closePanel(TALK)
  expect(isOpen(CHOICE)).toBe(false)
})

test('windows close when their townsperson is out of sight', async () => {
  setTable('ChuanSongCfg', [])
  await open(TALK, { par2: 'keeper' })
  await open(TELEPORTER, { par2: 'healer' })
  const areOpen = () => [isOpen(TALK), isOpen(TELEPORTER)]
  bus.emit('NPC_LEAVE_CLOSE', 'hermit')
  expect(areOpen()).toEqual([true, true])
  bus.emit('NPC_LEAVE_CLOSE', 'healer')
  expect(areOpen()).toEqual([true, false])
  bus.emit('NPC_LEAVE_CLOSE', 'keeper')
  expect(areOpen()).toEqual([false, false])
})

test('the teleporter lists the places that are open to the player', async () => {
  const row = (
    id: string,
    group: number,
    index: number,
    mapid: string,
    transfer: string[],
    check?: string,
  ) => ({
    id,
    group,
    index,
    mapid,
    transfer,
    mainName: `组${group}`,
    ...(check && { check }),
  })
  setTable('ChuanSongCfg', [
    row('a', 2, 5, 'm3', ['t3']),
    row('b', 1, 0, 'm1', []),
    row('c', 2, 1, 'm1', []),
    row('d', 2, 3, 'm4', ['t4']),
    row('e', 2, 4, 'm1', ['n', 'healer']),
    row('f', 3, 0, 'm2', []),
    row('g', 4, 0, 'm1', [], 'm2'),
  ])
  // the group 4 is left out, since the player can't enter the map "m2" yet
  const [groups, rows] = NpcTransferPanel.getAllNpcTransferData()
  expect(groups).toEqual([2, 1, 3])
  expect(rows.get(2)?.map(({ id }) => id)).toEqual(['c', 'd', 'e', 'a'])

  const panel = await open<NpcTransferPanel>(TELEPORTER)
  const shown = () => panel.listCom.rows.flatMap(({ node, Label }) => (node.active ? Label.text : []))
  // The first tab is selected: that of the group 2. The group's first row "c" is the tab itself, so it isn't in the
  // list; nor is "d", whose map "m4" is for players of level 60.
  expect(shown()).toEqual(['青石城', '幽冥洞'])
  // the third tab is that of the group 3, whose map "m2" isn't open yet
  tap(panel.listMap.rowAt(2))
  expect(recorded.at(-1)).toEqual(['notice', 'm2未开启'])
  expect(panel.listMap.selectedId).toBe(0)
  expect(shown()).toEqual(['青石城', '幽冥洞'])
  GameAPI.me.level = 60
  panel.refresh()
  expect(shown()).toEqual(['九霄城', '青石城', '幽冥洞'])
  // the row "a" has a transfer, and the row "e" leads to a townsperson
  tap(panel.listCom.rows[2]?.btn.node ?? null)
  loop.step(0.02)
  expect(recorded.at(-1)).toEqual([ProtoId.C_454, 't3', 'm1'])
  expect(GameAPI.me.targetCmd).toEqual({ cmd: 'autofight' })
  expect(isOpen(TELEPORTER)).toBe(false)
  const reopened = await open<NpcTransferPanel>(TELEPORTER)
  tap(reopened.listCom.rows[1]?.btn.node ?? null)
  expect(GameAPI.me.targetCmd).toEqual({ cmd: 'npc', pars: 'healer', parsEx: null })
})

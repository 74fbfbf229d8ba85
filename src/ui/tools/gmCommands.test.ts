import { beforeEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { CmdUtils } from '../../core/CmdUtils'
import { MyLog } from '../../core/MyLog'
import { NetAPI } from '../../core/net/NetAPI'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { MsgManager } from '../notices/MsgManager'
import { apply, gmData, lastText } from './gmCommands'

/** What the commands have led to. */
const calls: unknown[] = []
beforeEach(() => {
  calls.length = 0
  MyLog.FORCE_SHOW = false
  vi.restoreAllMocks()
  vi.spyOn(NetAPI, 'sendMsg').mockImplementation((id, body) => void calls.push([ProtoId[id], body]))
  vi.spyOn(MsgManager, 'showTvMsg').mockImplementation(tv => void calls.push(tv))
  vi.spyOn(CmdUtils, 'doCmd').mockImplementation(command => void calls.push(command))
  vi.spyOn(sysOpenManager, 'openAllSystem').mockImplementation(() => void calls.push('all'))
})

/** The request that sends a line to the server. */
const sent = (line: string) => [['C_13', { line }]]

// columns: the command, the text that was typed for it, the result
test.each([
  ['gm', 'gmlv;5', sent('gmlv;5')],
  ['gm', '', sent('')],
  ['gm', 'ShowLog', []],
  ['gmbuy', '1000', sent('gmadditem;280301,1000')],
  ['gmfamilymoney', '7', sent('gmfamilymoney 7')],
  ['gmexp:-rmbeibao', '', sent('gmexp:-rmbeibao')],
  ['gmexp:-rmbeibao', '1', sent('gmexp:-rmbeibao;1')],
  ['exp -7,', 'FS_MoFaDun', sent('exp -7,;FS_MoFaDun')],
  ['gmlv', 'openall', ['all']],
  ['gmlv', 'openall,1', []],
  ['gmlv', 'FPS', []],
  ['gmclienttv', '12;甲,乙', [{ type: 12, list: ['甲', '乙'] }]],
  ['gmclienttv', '12', [{ type: 12, list: [] }]],
  ['gmclienttv', 'level; 甲，7', [{ type: 'level', list: ['甲', '7'] }]],
  ['openPanel', 'open;MailPanel;1', [['open', 'MailPanel', '1']]],
])('runs the command "%s" with the text "%s"', (gm, text, done) => {
  apply(gm, text)
  expect(calls).toEqual(done)
  expect(lastText(gm)).toEqual(text)
  expect(MyLog.FORCE_SHOW).toEqual(text === 'ShowLog')
})

test('has a row for each of the 37 commands', () => {
  expect(gmData).toHaveLength(37)
})

test('shares the text between rows with the same command', () => {
  const [first, second] = gmData.filter(({ gm }) => gm === 'gmrefbosstime')
  apply(first?.gm ?? '', '5')
  expect(lastText(second?.gm ?? '')).toBe('5')
})

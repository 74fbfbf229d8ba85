import { beforeEach, expect, test, vi } from 'vitest'
import type { BuffRow, SkillRow } from '../../combat/tables'
import { DataManager } from '../../config/DataManager'
import { BUFFTAG, EVERY_JOB, JOB } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { MyUtils } from '../../core/MyUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { prefabs } from '../../engine/page/prefabs'
import { sound } from '../../engine/sound'
import { buffManager } from '../../needs/buffManager'
import { pfManger } from '../../needs/pfManger'
import { skillControl } from '../../needs/skillControl'
import { skillManager } from '../../needs/skillManager'
import { find, inMainScene, pass, seen } from '../notices/notices.fixture'
import { PANEL_ID } from '../panels/PANEL_ID'
import { leftovers } from '../panels/scene.fixture'
import UIManager from '../panels/UIManager'
import { gmData } from './gmCommands'

inMainScene()

let skills: SkillRow[] = []
let buffs: BuffRow[] = []
beforeEach(async () => {
  for (const path of [
    'skill/SkillEditPanelUI',
    'skill/SkillEditViewUI',
    'skill/BuffEditViewUI',
    'gm/GmPanel',
    'test/TestDestroyPanelUI',
    'test/WidgetBookUI',
  ])
    await prefabs.load(path)
  GameAPI.selfData = { id: 'me', job: JOB.FASHI, gm: 1, targetId: '' } as typeof GameAPI.selfData
  const columns = { name: '术', action: [11, 400], selfEffect: [[1, 110001]] }
  skills = [
    { ...columns, id: 10000, lv: 1, vocation: JOB.ZHANSHI },
    { ...columns, id: 11000, lv: 1, vocation: JOB.FASHI },
    { ...columns, id: 11000, lv: 2, vocation: JOB.FASHI },
    { ...columns, id: 13000, lv: 1, vocation: EVERY_JOB },
    { ...columns, id: 12000, lv: 1, vocation: JOB.DAOSHI },
  ] as unknown as SkillRow[]
  // `pars` are in the order of `BUFFTAG`
  buffs = [{ id: 'FS_Bing', pars: [1, 0, 0, 0, 7, 0, 255, 0, 1, 0], dot: 3000 }, { id: 'ds_du' }]
  DataManager.setTable(
    'SkillCfg',
    skills.map((row, i) => [String(i), row]),
  )
  DataManager.setTable(
    'BuffCfg',
    buffs.map(row => [row.id, row]),
  )
})

/** Opens a window. Its tabs count from 1. */
const open = (id: PANEL_ID | string, tab = 1) => {
  UIManager.instance?.showPanel(id)
  if (tab > 1) find(`[data-node=Toggle${tab}]`)[0]?.click()
  pass(0.02)
}
const part = (name: string) => find(`[data-node=${name}]`)[0] as HTMLElement
const box = (name: string) => part(name) as HTMLInputElement
const press = (name: string) => part(name).click()
const write = (name: string, text: string) => {
  box(name).value = text
}

// ---- the skill editor ----

// every job can try the skills of warriors
test('lists the skills of the player, of warriors and of every job, each once', () => {
  open(PANEL_ID.SkillEditPanel)
  expect(seen('[data-node=skillList] .card')).toEqual(['10000 术', '11000 术', '13000 术'])
})

test('writes changes of a skill to the table, and to the skill if the player has learned it', () => {
  const learned = { lv: 1, exp: 0, model: { ...skills[2] } as SkillRow }
  const getSkill = vi.spyOn(skillManager, 'getSkill').mockReturnValue(learned)
  open(PANEL_ID.SkillEditPanel)
  // the skill 11000, of which the editor changes the first row
  find('[data-node=skillList] .card')[1]?.click()
  expect(['txtAction', 'txtSelfEffect1', 'txtSelfEffect2'].map(name => box(name).value)).toEqual([
    '11,400',
    '1,110001',
    '',
  ])
  write('txtAction', '')
  write('txtHitEffect2', '2,5,100')
  press('btnApply')
  const changed = { action: [], selfEffect: [[1, 110001], [], []], hitEffect: [[], [2, 5, 100], []] }
  expect(skills[1]).toEqual(expect.objectContaining(changed))
  expect(learned.model).toEqual(expect.objectContaining(changed))
  expect(seen('.MsgFollowMouse')).toEqual([])
  getSkill.mockReturnValue(undefined)
  press('btnApply')
  expect(seen('.MsgFollowMouse')).toEqual(['技能尚未学会，参数修改的为1级'])
})

test('lets the server clear cooldowns, and uses any skill as the attack', () => {
  const send = vi.spyOn(NetAPI, 'sendMsg').mockImplementation(() => {})
  const attack = vi.spyOn(skillControl, 'setPublicSkill').mockImplementation(() => {})
  open(PANEL_ID.SkillEditPanel)
  press('btnCd')
  find('[data-node=skillList] .card')[2]?.click()
  press('btnAttack')
  // the command that ends all cooldowns
  expect(send.mock.lastCall?.[1]).toEqual({ line: 'gmexp;-31' })
  expect(attack.mock.lastCall).toEqual([13000])
})

const BUFFS = 2
/** The captions of the boxes that are ticked for the selected buff. */
const ticked = () => seen('.BuffEditViewUI .check.on')

test('shows what a buff does, and writes changes to the table and the clipboard', () => {
  const copy = vi.spyOn(MyUtils, 'Copy').mockImplementation(() => {})
  open(PANEL_ID.SkillEditPanel, BUFFS)
  expect(ticked()).toEqual(['禁止移动', '冻结动作'])
  expect(box('txtSelf').value).toBe('7')
  expect(box('txtColor').value).toBe('0xFF')
  write('txtColor', 'ff00')
  press('tag0')
  press('save')
  expect(part('txtOut').textContent).toBe(',,,,7,0,65280,,1,')
  expect(copy.mock.lastCall).toEqual([',,,,7,0,65280,,1,'])
  expect(buffs[0]?.pars).toEqual([0, 0, 0, 0, 7, 0, 65280, 0, 1, 0])
})

// columns: the typed colour, the number in the table
test.each([
  ['', '0'],
  ['ff00', '65280'],
  ['0xFF00', '65280'],
  ['红', ''],
])('writes the colour "%s" as "%s"', (typed, written) => {
  vi.spyOn(buffManager, 'updateBuff').mockImplementation(() => {})
  open(PANEL_ID.SkillEditPanel, BUFFS)
  write('txtColor', typed)
  press('add')
  expect(part('txtOut').textContent?.split(',')[BUFFTAG.COLOR]).toBe(written)
})

test('puts a buff on the target or else on the player, and removes it', () => {
  const copy = vi.spyOn(MyUtils, 'Copy').mockImplementation(() => {})
  const update = vi.spyOn(buffManager, 'updateBuff').mockImplementation(() => {})
  open(PANEL_ID.SkillEditPanel, BUFFS)
  press('add')
  const entry = { id: 'FS_Bing', buffid: 'FS_Bing', lastTime: '3000', counter: 1, lock: 0 }
  expect(update.mock.lastCall).toEqual([{ id: 'me', buffers: [{ ...entry, count: 1 }] }])
  GameAPI.me.targetId = 'wolf'
  press('remove')
  expect(update.mock.lastCall).toEqual([{ id: 'wolf', buffers: [{ ...entry, count: 0 }] }])
  expect(copy).not.toHaveBeenCalled()
})

test('lists the buffs whose id contains a text', () => {
  open(PANEL_ID.SkillEditPanel, BUFFS)
  write('txtFilter', 'DS_')
  press('filter')
  expect(seen('[data-node=skillList] .card')).toEqual(['ds_du'])
  expect(ticked()).toEqual([])
  expect(box('txtColor').value).toBe('')
})

// ---- the GM console ----

/** The row of a command, by its caption. */
const line = (name: string) => find('.GmPanel .card').find(el => el.textContent?.startsWith(name))

test("shows the server's time, which only developers can change", () => {
  const start = new Date(2026, 4, 3, 20, 30, 58).getTime()
  const now = vi.spyOn(ServerTimeUtils, 'getSvrTime').mockReturnValue(start)
  vi.spyOn(ServerTimeUtils, 'getOpenServerDay').mockReturnValue(3)
  const debug = vi.spyOn(pfManger, 'isDebugPlat').mockReturnValue(false)
  open(PANEL_ID.GmPanel)
  now.mockReturnValue(start + 2000)
  pass(1)
  expect(part('txt_time').textContent).toBe('2026年05月03日 20时31分00秒 开服第3天(周0)')
  /** The text of the command that changes the time, and the number of commands that can be used. */
  const time = () => [line('修改时间')?.querySelector('input')?.value, seen('.GmPanel .card .btn').length]
  // the rows for the time and the player's id only show something
  expect(time()).toEqual(['外网不支持修改时间  ID:me', gmData.length - 2])
  UIManager.instance?.closePanel(PANEL_ID.GmPanel)
  debug.mockReturnValue(true)
  now.mockReturnValue(start)
  open(PANEL_ID.GmPanel)
  expect(time()).toEqual(['2026/05/03/20/30/58', gmData.length - 1])
})

test('sends any request that is typed, unless its body is invalid', () => {
  const send = vi.spyOn(NetAPI, 'sendMsg').mockImplementation(() => {})
  open(PANEL_ID.GmPanel)
  press('btn_send')
  write('edit_id', '457')
  write('edit_parma', '{"map":')
  press('btn_send')
  expect(send.mock.calls).toEqual([])
  expect(seen('.MsgFollowMouse')).toEqual(['参数不是正确的JSON'])
  write('edit_parma', '{"map":"m1011"}')
  press('btn_send')
  write('edit_parma', '')
  press('btn_send')
  expect(send.mock.calls).toEqual([
    [457, { map: 'm1011' }],
    [457, undefined],
  ])
})

// ---- load ----

test('takes labels from the pool and returns them', () => {
  open(PANEL_ID.TestDestroyPanel)
  // each press adds 200 texts, which are numbered from 0 on
  press('btnLabelAdd')
  press('btnLabelAdd')
  expect(part('txtCount').textContent).toBe('400')
  expect(seen('.LabelComp').length).toBe(400)
  expect(seen('.LabelComp').at(-1)).toBe('索引199')
  // the count is that of the kind that was added last
  press('btnRichAdd')
  expect(part('txtCount').textContent).toBe('200')
  press('btnReduce')
  expect(part('txtCount').textContent).toBe('0')
  expect(seen('.LabelComp')).toEqual([])
})

// columns: the typed number, the number of sounds (there are 27)
test.each([
  ['50', 27],
  ['3', 3],
  ['许多', 0],
])('of %s requested sounds, plays %i', (typed, count) => {
  const play = vi.spyOn(sound, 'play').mockImplementation(() => {})
  open(PANEL_ID.TestDestroyPanel)
  write('editBox', typed)
  press('btnPlayAudio')
  // the button itself makes a click sound
  expect(play).toHaveBeenCalledTimes(count + 1)
})

test('opens the widget book from the tools, and leaves nothing behind', () => {
  const cycle = () => {
    open(PANEL_ID.TestDestroyPanel)
    press('btnBook')
    pass(0.02)
    for (const page of find('.WidgetBookUI .side .tab')) {
      page.click()
      pass(0.02)
    }
    expect(seen('.BookNoticesUI')).toHaveLength(1)
    for (const id of ['WidgetBook', PANEL_ID.TestDestroyPanel]) UIManager.instance?.closePanel(id)
    pass(0.02)
  }
  cycle()
  const before = leftovers()
  for (let i = 0; i < 6; i++) cycle()
  expect(leftovers()).toEqual(before)
})

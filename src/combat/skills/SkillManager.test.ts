import { expect, test, vi } from 'vitest'
import type { AddSkillResp } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { JOB } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { MsgManager } from '../../ui/notices/MsgManager'
import { addPlayer, log, logOf, now, useFights } from '../fights.fixture'
import type { SkillRow } from '../tables'
import { SkillManager } from './SkillManager'

useFights()

const lent = (id: string, lefttime = 1000): AddSkillResp => ({ id, type: 0, status: 1, lefttime })
const takenBack = (id: string): AddSkillResp => ({ id, type: 1, status: 0, lefttime: 0 })

test('a login replaces all skills, and an id without a level means the first level', () => {
  addPlayer(JOB.ZHANSHI, ['10000001'])
  SkillManager.initSkill([
    { id: '10010', currentExp: 7, time: 3, lefttime: 0, list: ['a'], isNew: false },
    { id: '10020002', currentExp: 0, time: 0, lefttime: 500, list: [], isNew: false },
    { id: '77777', currentExp: 0, time: 0, lefttime: 0, list: [], isNew: false },
  ])
  expect(SkillManager.getSkill(10010)).toMatchObject({
    id: '10010001',
    lv: 1,
    exp: 7,
    cdEndTime: now() + 3000,
    talentList: ['a'],
  })
  expect(SkillManager.getSkill('10020')).toMatchObject({ id: '10020002', lv: 2, invaildTime: now() + 500 })
  expect(SkillManager.getLimitSkills().map(({ id }) => id)).toEqual(['10020002'])
  expect(Object.keys(GameAPI.me.skillInfo)).toHaveLength(2)
})

test('a skill that reaches a higher level keeps its cooldown, a newly learned one has none and is announced', () => {
  const celebrate = vi.spyOn(MsgManager, 'showSkillMsg').mockReturnValue()
  addPlayer(JOB.ZHANSHI, ['10010001', '10020001'])
  const skill = SkillManager.getSkill(10010)
  Object.assign(skill ?? {}, { cdEndTime: 99, exp: 5 })
  SkillManager.dealSkillLvUp({ id: '10010002' })
  expect(skill).toMatchObject({ id: '10010002', lv: 2, exp: 0, cdEndTime: 99 })
  SkillManager.dealSkillLvUp({ id: '10010001' })
  expect(SkillManager.getSkill(10010)).toMatchObject({ lv: 1, cdEndTime: 0 })
  expect(celebrate.mock.calls).toEqual([['10010']])
  expect(logOf('SKILL_LVUP', 'SKILL_NEW_ADD')).toEqual([
    ['SKILL_LVUP', { id: '10010002' }],
    ['SKILL_NEW_ADD', '10010'],
    ['SKILL_LVUP', { id: '10010001' }],
  ])
})

test('skills are lent and taken back, but only at the held level; skills of another job raise no events', () => {
  addPlayer(JOB.ZHANSHI, ['10000001'])
  SkillManager.onAddOrRemoveSkill(lent('10030002'))
  expect(SkillManager.getSkill(10030)?.invaildTime).toBe(ServerTimeUtils.getSvrTime() + 1000)
  SkillManager.onAddOrRemoveSkill(takenBack('10030001'))
  expect(SkillManager.getSkill(10030)).toBeTruthy()
  SkillManager.onAddOrRemoveSkill(takenBack('10030002'))
  expect(SkillManager.getSkill(10030)).toBeUndefined()
  expect(logOf('SKILL_CHANGE')).toHaveLength(3)

  log.length = 0
  SkillManager.onAddOrRemoveSkill(lent('11000001', -1))
  expect(SkillManager.getSkill(11000)?.invaildTime).toBeUndefined()
  SkillManager.onAddOrRemoveSkill(lent('77777001'))
  expect(log).toEqual([])
})

test('the server can start and end cooldowns', () => {
  const { data } = addPlayer(JOB.ZHANSHI, ['10010001', '10020001'])
  data.attackSpeed = 4
  SkillManager.updateSkillCd({ type: 0, list: ['10020', '10030'], time: 5000 })
  expect(SkillManager.getSkill(10020)?.cdEndTime).toBe(now() + 5000)
  expect(SkillManager.isReady(10020)).toBe(false)
  SkillManager.updateSkillCd({ type: 2, list: [], time: 0 })
  expect(SkillManager.isReady(10020)).toBe(true)
  expect(logOf('SKILL_CD')).toEqual([
    ['SKILL_CD', 10020, 300],
    ['SKILL_CD', 10010, 0],
    ['SKILL_CD', 10020, 0],
  ])
})

test('the lists contain the skills that the job can learn, with the learned levels', () => {
  addPlayer(JOB.ZHANSHI, ['10010002'])
  const rows = [...(DataManager.getDatas('SkillCfg') ?? [])]
  const late = { ...(rows[0] as SkillRow), id: 10900, pos: 99, openDay: 1e6, realId: '10900000' }
  DataManager.setTable(
    'SkillCfg',
    [...rows, late].map(row => [row.realId, row]),
  )
  const all = SkillManager.getAllLearnSkill()
  expect(all[0]).toMatchObject({ id: 10000_000, lv: -1, model: { lv: 0 } })
  expect(all.find(({ lv }) => lv > 0)).toMatchObject({ id: '10010002', lv: 2, model: { lv: 2 } })
  expect(all.some(({ model }) => model.id === 10900)).toBe(false)
  expect(SkillManager.getAllLearnSkill({ heldOnly: true })).toHaveLength(1)
  expect(SkillManager.getSetDefaultSkills()).toEqual([{ id: 10010, index: 1, type: 2 }])
  expect(SkillManager.getSkillCfgByJob('0', 1)).toMatchObject({ id: 10010, lv: 6 })
})

test.each([JOB.ZHANSHI, JOB.FASHI, JOB.DAOSHI])(
  'each skill that job %i learns has a default button on phones',
  job => {
    const rows = DataManager.getDatas('SkillCfg') ?? []
    addPlayer(
      job,
      rows.flatMap(({ vocation, lv, needLv, realId }) =>
        vocation === job && lv === 1 && needLv ? realId : [],
      ),
    )
    expect(SkillManager.getSetDefaultSkills().map(({ index }) => index)).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8])
  },
)

test.each<[Parameters<typeof SkillManager.getSkillIcon>, string]>([
  [['10010'], '10010_j'],
  [['10010', 'big'], '10010'],
  [['10010', 'framed'], '10010_s'],
  [[''], 'default'],
  [['', 'big'], 'default_c'],
])('the icon of %j is %s', (pars, name) => {
  expect(SkillManager.getSkillIcon(...pars)).toMatch(new RegExp(`/skillicon/${name}.png$`))
})

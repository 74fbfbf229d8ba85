import { expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { JOB } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { MsgManager } from '../../ui/notices/MsgManager'
import { addPlayer, lend, log, logOf, now, takeBack, useFights } from '../fights.fixture'
import { CellType } from '../quickbar/QuickBarManager'
import type { SkillRow } from '../tables'
import { END_ALL, SkillManager } from './SkillManager'
import { atLevel, SKILL } from './skills.fixture'

useFights()

/** An id without a row in `SkillCfg`. */
const UNKNOWN = '77777'
/** The `type` of the message that starts cooldowns. */
const START = 0

test('a login replaces all skills, and an id without a level means the first level', () => {
  addPlayer(JOB.ZHANSHI, [SKILL.slash])
  SkillManager.initSkill([
    { id: String(SKILL.halfMoon), currentExp: 7, time: 3, lefttime: 0, list: ['a'], isNew: false },
    { id: atLevel(SKILL.charge, 2), currentExp: 0, time: 0, lefttime: 500, list: [], isNew: false },
    { id: UNKNOWN, currentExp: 0, time: 0, lefttime: 0, list: [], isNew: false },
  ])
  expect(SkillManager.getSkill(SKILL.halfMoon)).toMatchObject({
    id: atLevel(SKILL.halfMoon, 1),
    lv: 1,
    exp: 7,
    cdEndTime: now() + 3000,
    talentList: ['a'],
  })
  expect(SkillManager.getSkill(SKILL.charge)).toMatchObject({
    id: atLevel(SKILL.charge, 2),
    lv: 2,
    invaildTime: now() + 500,
  })
  expect(SkillManager.getLimitSkills().map(({ id }) => id)).toEqual([atLevel(SKILL.charge, 2)])
  expect(Object.keys(GameAPI.me.skillInfo)).toHaveLength(2)
})

test('a skill that reaches a higher level keeps its cooldown, a newly learned one has none and is announced', () => {
  const celebrate = vi.spyOn(MsgManager, 'showSkillMsg').mockReturnValue()
  addPlayer(JOB.ZHANSHI, [SKILL.halfMoon, SKILL.charge])
  const skill = SkillManager.getSkill(SKILL.halfMoon)
  Object.assign(skill ?? {}, { cdEndTime: 99, exp: 5 })
  SkillManager.dealSkillLvUp({ id: atLevel(SKILL.halfMoon, 2) })
  expect(skill).toMatchObject({ id: atLevel(SKILL.halfMoon, 2), lv: 2, exp: 0, cdEndTime: 99 })
  // the first level means that the skill is newly learned
  SkillManager.dealSkillLvUp({ id: atLevel(SKILL.halfMoon, 1) })
  expect(SkillManager.getSkill(SKILL.halfMoon)).toMatchObject({ lv: 1, cdEndTime: 0 })
  expect(celebrate.mock.calls).toEqual([[String(SKILL.halfMoon)]])
  expect(logOf('SKILL_LVUP', 'SKILL_NEW_ADD')).toEqual([
    ['SKILL_LVUP', { id: atLevel(SKILL.halfMoon, 2) }],
    ['SKILL_NEW_ADD', String(SKILL.halfMoon)],
    ['SKILL_LVUP', { id: atLevel(SKILL.halfMoon, 1) }],
  ])
})

test('a borrowed skill is taken back only if the message names the level that the player has', () => {
  addPlayer(JOB.ZHANSHI, [SKILL.slash])
  lend(atLevel(SKILL.thrust, 2))
  expect(SkillManager.getSkill(SKILL.thrust)?.invaildTime).toBe(ServerTimeUtils.getSvrTime() + 1000)
  takeBack(atLevel(SKILL.thrust, 1))
  expect(SkillManager.getSkill(SKILL.thrust)).toBeTruthy()
  takeBack(atLevel(SKILL.thrust, 2))
  expect(SkillManager.getSkill(SKILL.thrust)).toBeUndefined()
  // one event for each message, even for the one without an effect
  expect(logOf('SKILL_CHANGE')).toHaveLength(3)
})

test('a skill of another job, or an unknown one, raises no events', () => {
  addPlayer(JOB.ZHANSHI, [SKILL.slash])
  log.length = 0
  lend(atLevel(SKILL.lightning, 1), -1)
  expect(SkillManager.getSkill(SKILL.lightning)).toBeDefined()
  expect(SkillManager.getSkill(SKILL.lightning)?.invaildTime).toBeUndefined()
  lend(`${UNKNOWN}001`)
  expect(log).toEqual([])
})

test('the server can start and end cooldowns', () => {
  const { data } = addPlayer(JOB.ZHANSHI, [SKILL.halfMoon, SKILL.charge])
  // so fast that the public cooldown has its minimum of 300 ms
  data.attackSpeed = 4
  // the player has only the first of these skills
  const list = [SKILL.charge, SKILL.thrust].map(String)
  SkillManager.updateSkillCd({ type: START, list, time: 5000 })
  expect(SkillManager.getSkill(SKILL.charge)?.cdEndTime).toBe(now() + 5000)
  expect(SkillManager.isReady(SKILL.charge)).toBe(false)
  SkillManager.updateSkillCd({ type: END_ALL, list: [], time: 0 })
  expect(SkillManager.isReady(SKILL.charge)).toBe(true)
  // the event has the public cooldown, for which all other skills wait, and not the 5 s of the skill itself
  expect(logOf('SKILL_CD')).toEqual([
    ['SKILL_CD', SKILL.charge, 300],
    ['SKILL_CD', SKILL.halfMoon, 0],
    ['SKILL_CD', SKILL.charge, 0],
  ])
})

test('the lists contain the skills that the job can learn, with the learned levels', () => {
  addPlayer(JOB.ZHANSHI, [atLevel(SKILL.halfMoon, 2)])
  const rows = [...(DataManager.getDatas('SkillCfg') ?? [])]
  // a skill that only appears long after the server's opening
  const lateId = 10900
  const realId = atLevel(lateId, 0)
  const late = { ...(rows[0] as SkillRow), id: lateId, realId, pos: 99, openDay: 1_000_000 }
  DataManager.setTable(
    'SkillCfg',
    [...rows, late].map(row => [row.realId, row]),
  )
  const all = SkillManager.getAllLearnSkill()
  // a skill that isn't learned is listed with its preview, which is level 0
  expect(all[0]).toMatchObject({ id: Number(atLevel(SKILL.slash, 0)), lv: -1, model: { lv: 0 } })
  expect(all.find(({ lv }) => lv > 0)).toMatchObject({
    id: atLevel(SKILL.halfMoon, 2),
    lv: 2,
    model: { lv: 2 },
  })
  expect(all.some(({ model }) => model.id === lateId)).toBe(false)
  expect(SkillManager.getAllLearnSkill({ heldOnly: true })).toHaveLength(1)
  expect(SkillManager.getSetDefaultSkills()).toEqual([
    { id: SKILL.halfMoon, index: 1, type: CellType.SKILL_CELL },
  ])
})

test('finds the highest level of a skill by its job and its index among the skills of that job', () => {
  expect(SkillManager.getSkillCfgByJob(JOB.ZHANSHI, 1)).toMatchObject({ id: SKILL.halfMoon, lv: 6 })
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

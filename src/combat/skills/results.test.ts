import { beforeEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { Attack_Result, JOB } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { AudioManager } from '../../core/AudioManager'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { BinManager } from '../../world/figures/BinManager'
import type { Critter } from '../../world/figures/Critter'
import { ActionType, DIR } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import EffectConst, { EFFECT_TYPE } from '../../world/figures/EffectConst'
import { cellOf } from '../../world/figures/entities.fixture'
import { SelfControl } from '../auto/SelfControl'
import {
  addMonster,
  addPlayer,
  addRival,
  floatingNumbers,
  log,
  logOf,
  passTime,
  useFights,
} from '../fights.fixture'
import type { SkillEffectPars } from '../tables'
import type { Hit } from './results'
import { SkillControl } from './SkillControl'
import { atLevel, SKILL } from './skills.fixture'

useFights()

const { SUCCESS, CRIT, MISS, MIANYI, XIXUE } = Attack_Result

const hitOf = (hit: Partial<Hit>): Hit => ({
  id: 'wolf',
  status: 1,
  type: 0,
  x: 0,
  y: 0,
  attackResult: SUCCESS,
  curHp: -1,
  qieGe: 0,
  daoDaoQieGe: 0,
  yaZhi: 0,
  vereDiQieGe: 0,
  vereDiDamage: 0,
  vereDiDrugDamage: 0,
  vereDiBaoJi: 0,
  death: 0,
  lucky: 0,
  yiJi: 0,
  ...hit,
})
/** The server reports a cast by a figure, with what it does to those that it hits. */
const cast = (by: string, ...hits: Partial<Hit>[]) =>
  SkillControl.useSkillRespose({
    id: by,
    skillId: atLevel(SKILL.slash, 1),
    type: 0,
    angle: DIR.DIR_LEFT,
    targetX: 20,
    targetY: 20,
    trapId: '',
    list: hits.map(hitOf),
  })
/** The type of a hit that pushes its target to another cell. */
const PUSHED = 3
const figure = (id: string) => CritterManager.instance.getCritter(id) as Critter

beforeEach(() => {
  addPlayer(JOB.ZHANSHI, [SKILL.slash])
  addMonster('wolf', 21, 20)
})

/**
 * The fonts draw some letters and digits as words: "w" is a miss, "5" luck, "3" an excellent blow. Everybody has 100
 * life before the hit.
 */
test.each<[what: string, by: string, hit: Partial<Hit>, numbers: [font: string, text: string][]]>([
  ['my hit', 'me', { curHp: 80 }, [['gongji', '-20']]],
  ['my critical hit', 'me', { curHp: 80, attackResult: CRIT }, [['crit', 'b-20']]],
  ['my miss', 'me', { attackResult: MISS }, [['attackword', 'w']]],
  ['a hit on me', 'wolf', { id: 'me', curHp: 80 }, [['diaoxue', '-20']]],
  ['a critical hit on me', 'wolf', { id: 'me', curHp: 80, attackResult: CRIT }, [['diaoxue', '-20']]],
  ['a miss on me', 'wolf', { id: 'me', attackResult: MISS }, [['attackword', 's']]],
  ['a miss among others', 'ann', { attackResult: MISS }, []],
  ['a hit among others', 'ann', { curHp: 80 }, []],
  ['a hit of my beast', 'beast', { curHp: 80 }, [['gongji', '-20']]],
  ['healing', 'me', { curHp: 120 }, [['xixue', '+20']]],
  ['drained life', 'me', { curHp: 120, attackResult: XIXUE }, [['xixue', 'x+20']]],
  ['an immune target', 'me', { curHp: 100, attackResult: MIANYI }, [['attackword', 'y']]],
  ['a hit without a life value', 'me', {}, []],
  // special damage is only shown together with normal damage
  ['only special damage', 'me', { curHp: 80, vereDiDamage: 20 }, []],
  [
    // 40 points of life, of which the special damage makes up 17
    'all parts',
    'me',
    { curHp: 60, qieGe: 5, yaZhi: 6, vereDiQieGe: 1, vereDiDamage: 2, vereDiBaoJi: 1, vereDiDrugDamage: 3 },
    [
      ['shenmoqiege', 's-1'],
      ['lvdu', 'l-3'],
      ['shenmobaoji', 's-2'],
      ['qiege', 'q-5'],
      ['yazhinum', 'w-6'],
      ['gongji', '-23'],
    ],
  ],
  [
    'a lucky strike',
    'me',
    { curHp: 80, lucky: 1, yiJi: 2 },
    [
      ['gongji', '-20'],
      ['attackword', '5'],
      ['attackword', '3'],
    ],
  ],
])('%s floats its numbers', (_what, by, hit, numbers) => {
  figure('me').setAttValue(ATT.net_hp, 100)
  addRival('ann', 22, 20)
  addMonster('beast', 22, 21, { [ATT.net_owner_id]: 'me' })
  cast(by, hit)
  expect(floatingNumbers.map(([font, text]) => [font, text])).toEqual(numbers)
})

test('a hit changes the life of its target at once, and emits events', () => {
  const names = ['SELF_HURTED', 'SELF_SKILL_CB', 'PLAYER_ATTACK_SELF', 'HURTED', 'CRITTER_DEAD']
  const eventsOfHit = (by: string, hit: Partial<Hit>) => {
    log.length = 0
    cast(by, hit)
    return logOf(...names)
  }
  SelfControl.getInstance().choose(figure('wolf'))
  expect(eventsOfHit('me', { curHp: 70 })).toEqual([['HURTED', 'wolf', 70]])
  expect(figure('wolf').getAttValue(ATT.net_hp)).toBe(70)

  expect(eventsOfHit('wolf', { id: 'me', curHp: 50 })).toEqual([['SELF_HURTED'], ['SELF_SKILL_CB']])
  const ann = addRival('ann', 22, 20)
  expect(eventsOfHit('ann', { id: 'me', curHp: 40 })).toEqual([
    ['SELF_HURTED'],
    ['SELF_SKILL_CB'],
    ['PLAYER_ATTACK_SELF', ann],
  ])
  // without a change of life
  expect(eventsOfHit('wolf', { id: 'me', curHp: -1 })).toEqual([])
})

test('a pushed figure slides to its cell, and those that the same cast kills after it fall once it has landed', () => {
  addMonster('imp', 22, 20)
  addMonster('ape', 23, 20)
  const hasFallen = (id: string) => figure(id).actionType === ActionType.DIE
  cast(
    'me',
    { id: 'ape', curHp: 0, death: 1 },
    { id: 'wolf', type: PUSHED, x: 23, y: 20, curHp: 90 },
    { id: 'imp', death: 1 },
  )
  passTime(40)
  expect(hasFallen('ape')).toBe(true)
  expect(hasFallen('imp')).toBe(false)
  passTime(400)
  expect(cellOf(figure('wolf'))).toEqual([23, 20])
  expect(hasFallen('imp')).toBe(false)
  passTime(100)
  expect(hasFallen('imp')).toBe(true)
  expect(hasFallen('wolf')).toBe(false)
  expect(logOf('CRITTER_DEAD')).toHaveLength(2)
})

test('a miss can’t kill', () => {
  cast('me', { attackResult: MISS, death: 1 })
  expect(logOf('CRITTER_DEAD')).toEqual([])
})

test('the casts of others are shown, those of the player are not repeated', () => {
  const wolf = figure('wolf')
  cast('me')
  cast('wolf')
  expect(figure('me').actionType).toBe(ActionType.Stand)
  expect(wolf).toMatchObject({ actionType: ActionType.ATTACK, dir: DIR.DIR_LEFT })
  SkillControl.breakSkillRespose('wolf')
  expect(wolf.actionType).toBe(ActionType.Stand)
})

test('an automatic fight strikes back at a player who attacks', () => {
  const ann = addRival('ann', 21, 21)
  cast('ann', { id: 'me', curHp: 90 })
  expect(logOf(ProtoId.C_601)).toEqual([])
  SelfControl.getInstance().startAutoFight()
  cast('ann', { id: 'me', curHp: 80 })
  expect(logOf(ProtoId.C_601)[0]?.[1]).toMatchObject({ targetId: 'ann' })
  expect(ann._isSelected).toBe(true)
})

test('visual effects start after their delay, and are removed when they have ended', () => {
  const self = figure('me')
  const { Critter_Owner, Map_Pos, Map_Line, Fly_Pos, Shake } = EFFECT_TYPE
  const picture = EffectConst.RELIVE
  const all: SkillEffectPars[] = [
    // the delay and the duration in ms, then for the line three pieces, one cell apart
    [Critter_Owner, picture, 100],
    [Map_Pos, picture, 0],
    [Map_Line, picture, 0, 0, 3, 1],
    [Fly_Pos, picture, 0, 200],
    // three times after 250 ms
    [Shake, 250, 3],
  ]
  const { mSkillEffects, mMapEffects } = CritterManager.instance
  SkillControl.playSkillEffect(all, self, DIR.DIR_RIGHT, 25, 20, { isOwn: true })
  expect(mSkillEffects.size()).toBe(4)
  expect(logOf('SHAKE_MAP')).toEqual([['SHAKE_MAP', 250, 3]])
  passTime(20)
  expect(mMapEffects.length).toBeGreaterThan(1)
  passTime(400)
  expect([mSkillEffects.size(), mMapEffects.length]).toEqual([0, 0])

  // the player can switch them off
  UserConfigManager.userConfig.set(UserConst.blockSkillEffect, 1)
  SkillControl.playSkillEffect(all, self, DIR.DIR_RIGHT, 25, 20, { isOwn: true })
  expect(mSkillEffects.size()).toBe(0)
  expect(logOf('SHAKE_MAP')).toHaveLength(1)
})

test.each([
  [DIR.DIR_RIGHT, 0, 1],
  // mirrored, so that it isn't upside down
  [DIR.DIR_LEFT, 180, -1],
  [DIR.DIR_DOWN, -90, 1],
])('an effect that can turn is rotated to direction %i, by %i degrees', (dir, angle, scaleY) => {
  const dirs = [[{ x: 0, y: 0, w: 9, h: 9, dx: 0, dy: 0 }]]
  const model = { id: '5', height: 0, turns: true, actions: { 0: { sheet: 's', dirs } } }
  vi.spyOn(BinManager.getInstance(), 'getModel').mockReturnValue(model)
  SkillControl.playSkillEffect([[EFFECT_TYPE.Map_Line, 5, 0, 500, 1]], figure('me'), dir, 20, 20)
  passTime(20)
  const { node } = CritterManager.instance.mMapEffects[0] ?? {}
  expect([Math.round(node?.angle ?? 0), node?.scaleY]).toEqual([angle, scaleY])
})

test('damage by buffs and reflected damage are shown as numbers', () => {
  SkillControl.playLoseBloodEff({ id: 'wolf', damage: '12' })
  SkillControl.playFanShangText({ id: 'nobody', damage: '12' })
  expect(floatingNumbers).toEqual([['diaoxue', '-12', 0]])
})

test('casts of others sound quieter and from their side; the player hears his wounds and his critical hits', () => {
  const beside = vi.spyOn(AudioManager, 'playBeside').mockReturnValue()
  const playSound = vi.spyOn(AudioManager, 'playSound').mockReturnValue()
  figure('me').setAttValue(ATT.net_hp, 100)
  addRival('ann', 17, 20)
  addRival('far', 33, 20)
  for (const id of ['ann', 'far']) cast(id, { curHp: 90 })
  // Three cells to the left are a quarter of the distance at which casts become inaudible. So the volume is three
  // quarters of 0.4, which is that of casts right next to the player.
  expect(beside.mock.calls).toEqual([[expect.any(String), { side: -0.25, loud: expect.closeTo(0.3) }]])
  cast('me', { curHp: 80 })
  cast('me', { curHp: 60, attackResult: CRIT })
  cast('wolf', { id: 'me', curHp: 90 })
  cast('ann', { id: 'me', curHp: 95 })
  expect(playSound.mock.calls).toEqual([['crit'], ['hurt']])
})

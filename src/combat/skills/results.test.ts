import { beforeEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { Attack_Result, JOB } from '../../config/enums'
import { AudioManager } from '../../core/AudioManager'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { BinManager } from '../../world/figures/BinManager'
import { ActionType, DIR } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { cellOf } from '../../world/figures/entities.fixture'
import { SelfControl } from '../auto/SelfControl'
import {
  addMonster,
  addPlayer,
  addRival,
  floatingNumbers,
  logOf,
  passTime,
  useFights,
} from '../fights.fixture'
import type { SkillEffectPars } from '../tables'
import type { Hit } from './results'
import { SkillControl } from './SkillControl'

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
const cast = (by: string, ...hits: Partial<Hit>[]) =>
  SkillControl.useSkillRespose({
    id: by,
    skillId: '10000001',
    type: 0,
    angle: DIR.DIR_LEFT,
    targetX: 20,
    targetY: 20,
    trapId: '',
    list: hits.map(hitOf),
  })
const events = ['SELF_HURTED', 'SELF_SKILL_CB', 'PLAYER_ATTACK_SELF', 'HURTED', 'CRITTER_DEAD']

beforeEach(() => {
  addPlayer(JOB.ZHANSHI, ['10000001'])
  addMonster('wolf', 21, 20)
})

/** Texts are written with the signs of their fonts, such as "w" for a miss. */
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
  // the whole loss is special damage, so there is no normal damage to show
  ['only special damage', 'me', { curHp: 80, vereDiDamage: 20 }, []],
  [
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
  CritterManager.instance.getCritter('me')?.setAttValue(ATT.net_hp, 100)
  addRival('ann', 22, 20)
  addMonster('beast', 22, 21, { [ATT.net_owner_id]: 'me' })
  cast(by, hit)
  expect(floatingNumbers.map(([font, text]) => [font, text])).toEqual(numbers)
})

test('a hit changes the life of its target at once, and emits events', () => {
  const wolf = CritterManager.instance.getCritter('wolf')
  if (!wolf) return
  SelfControl.getInstance().choose(wolf)
  cast('me', { curHp: 70 })
  expect(wolf.getAttValue(ATT.net_hp)).toBe(70)
  cast('wolf', { id: 'me', curHp: 50 })
  const ann = addRival('ann', 22, 20)
  cast('ann', { id: 'me', curHp: 40 })
  cast('wolf', { id: 'me', curHp: -1 })
  expect(logOf(...events)).toEqual([
    ['HURTED', 'wolf', 70],
    ['SELF_HURTED'],
    ['SELF_SKILL_CB'],
    ['SELF_HURTED'],
    ['SELF_SKILL_CB'],
    ['PLAYER_ATTACK_SELF', ann],
  ])
})

test('a pushed figure slides to its cell; if the same cast kills it, it falls only afterwards', () => {
  addMonster('imp', 22, 20)
  addMonster('ape', 23, 20)
  const deaths = () =>
    ['ape', 'wolf', 'imp'].map(id => CritterManager.instance.getCritter(id)?.actionType === ActionType.DIE)
  cast('me', { id: 'ape', curHp: 0, death: 1 }, { type: 3, x: 23, y: 20, curHp: 90 }, { id: 'imp', death: 1 })
  passTime(40)
  expect(deaths()).toEqual([true, false, false])
  passTime(400)
  expect(cellOf(CritterManager.instance.getCritter('wolf') as never)).toEqual([23, 20])
  expect(deaths()[2]).toBe(false)
  passTime(100)
  expect(deaths()[2]).toBe(true)
  // a miss can't kill
  cast('me', { attackResult: MISS, death: 1 })
  expect(logOf('CRITTER_DEAD')).toHaveLength(2)
})

test('the casts of others are shown, those of the player are not repeated', () => {
  const [self, wolf] = ['me', 'wolf'].map(id => CritterManager.instance.getCritter(id))
  cast('me')
  cast('wolf')
  expect([self?.actionType, wolf?.actionType, wolf?.dir]).toEqual([
    ActionType.Stand,
    ActionType.ATTACK,
    DIR.DIR_LEFT,
  ])
  SkillControl.breakSkillRespose('wolf')
  expect(wolf?.actionType).toBe(ActionType.Stand)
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
  const self = CritterManager.instance.getCritter('me')
  if (!self) return
  // four with the picture 17, and a shake of the map
  const all: SkillEffectPars[] = [
    [1, 17, 100],
    [2, 17, 0],
    [3, 17, 0, 0, 3, 1],
    [4, 17, 0, 200],
    [7, 250, 3],
  ]
  const { mSkillEffects, mMapEffects } = CritterManager.instance
  SkillControl.playSkillEffect(all, self, DIR.DIR_RIGHT, 25, 20, { isOwn: true })
  expect([mSkillEffects.size(), logOf('SHAKE_MAP')]).toEqual([4, [['SHAKE_MAP', 250, 3]]])
  passTime(20)
  expect(mMapEffects.length).toBeGreaterThan(1)
  passTime(400)
  expect([mSkillEffects.size(), mMapEffects.length]).toEqual([0, 0])

  UserConfigManager.userConfig.set('blockSkillEffect', 1)
  SkillControl.playSkillEffect(all, self, DIR.DIR_RIGHT, 25, 20, { isOwn: true })
  expect([mSkillEffects.size(), logOf('SHAKE_MAP').length]).toEqual([0, 1])
})

test.each([
  [DIR.DIR_RIGHT, 0, 1],
  [DIR.DIR_LEFT, 180, -1],
  [DIR.DIR_DOWN, -90, 1],
])('an effect that can turn is rotated to direction %i', (dir, angle, upright) => {
  const dirs = [[{ x: 0, y: 0, w: 9, h: 9, dx: 0, dy: 0 }]]
  const model = { id: '5', height: 0, turns: true, actions: { 0: { sheet: 's', dirs } } }
  vi.spyOn(BinManager.getInstance(), 'getModel').mockReturnValue(model)
  const self = CritterManager.instance.getCritter('me')
  if (self) SkillControl.playSkillEffect([[3, 5, 0, 500, 1]], self, dir, 20, 20)
  passTime(20)
  const { node } = CritterManager.instance.mMapEffects[0] ?? {}
  expect([Math.round(node?.angle ?? 0), node?.scaleY]).toEqual([angle, upright])
})

test('damage by buffs and reflected damage are shown as numbers', () => {
  SkillControl.playLoseBloodEff({ id: 'wolf', damage: '12' })
  SkillControl.playFanShangText({ id: 'nobody', damage: '12' })
  expect(floatingNumbers).toEqual([['diaoxue', '-12', 0]])
})

test('casts of others sound quieter and from their side; the player hears his wounds and his critical hits', () => {
  const beside = vi.spyOn(AudioManager, 'playBeside').mockReturnValue()
  const playSound = vi.spyOn(AudioManager, 'playSound').mockReturnValue()
  CritterManager.instance.getCritter('me')?.setAttValue(ATT.net_hp, 100)
  addRival('ann', 17, 20)
  addRival('far', 33, 20)
  for (const id of ['ann', 'far']) cast(id, { curHp: 90 })
  expect(beside.mock.calls).toEqual([[expect.any(String), { side: -0.25, loud: expect.closeTo(0.3) }]])
  cast('me', { curHp: 80 })
  cast('me', { curHp: 60, attackResult: CRIT })
  cast('wolf', { id: 'me', curHp: 90 })
  cast('ann', { id: 'me', curHp: 95 })
  expect(playSound.mock.calls).toEqual([['crit'], ['hurt']])
})

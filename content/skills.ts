// How the rows of `SkillCfg` are written: what a skill is in a few words, and all its levels from that.
import type { ScopePars, SkillEffectPars, SkillRow } from '../src/combat/tables'
import type { JOB } from '../src/config/enums'
import { ActionType } from '../src/world/figures/CritterConst'
import { EFFECT_TYPE } from '../src/world/figures/EffectConst'

type Where = Partial<SkillRow>

// ---- whom it hits: so many cells far, so many enemies at most ----

const shaped =
  (shape: 'jx' | 'sx' | 'yx') =>
  (length: number, most: number, width = 1): Where => ({
    mainAttrScope: 'T2',
    mainAttrScopePars: [[], [shape], [length, width], [1], [most, 0]] satisfies ScopePars,
  })
/** Straight ahead, a quarter circle ahead, all round. */
export const band = shaped('jx')
export const fan = shaped('sx')
export const ring = shaped('yx')
export const target: Where = { mainAttrScope: 'T3' }
export const friends = (length: number): Where => ({ ...ring(length, 0), mainAttrScope: 'T7' })

// ---- how one aims ----

/** At the target, which a press chooses, or ahead when nobody is near. It begins where the caster stands. */
export const ahead = (distance: number): Where => ({ targetRule: 1, distance, isEnterAutoAttack: 1 })
/** Only at a target. */
export const at = (distance: number): Where => ({ ...ahead(distance), needTarget: 1 })
/** Around the target, or around a point ahead. */
export const there = (distance: number): Where => ({ ...ahead(distance), releaseRule: 1 })
export const here: Where = { targetRule: 0, distance: 0 }

// ---- what one sees: effect 1 at the caster, 2 under way or at the point, 3 at whom it hits ----

const effect = (skill: number, which: 1 | 2 | 3): number => skill * 10 + which
type Shows = (skill: number) => SkillEffectPars

/** From the caster to the target, after so many ms and in so many. */
const under =
  (delay: number, time: number): Shows =>
  id => [EFFECT_TYPE.Fly_Pos, effect(id, 2), delay, time]
export const flies = under(60, 160)
/** A wave that runs over so many cells. */
export const runs = (cells: number): Shows => under(80, 40 * cells)
export const falls: Shows = id => [EFFECT_TYPE.Map_Pos, effect(id, 2), 150]
/** From high above, so it sets out with the cast. */
export const fallsFar: Shows = id => [EFFECT_TYPE.Map_Pos, effect(id, 2)]
export const shakes: Shows = () => [EFFECT_TYPE.Shake, 250, 3]

/** What one hears of it: from a woman, and from a man if that is another sound. */
export const heard = (woman: string, man = woman): Where => ({ sound: [woman, man] })

// ---- the rows ----

type Skill = Where &
  Pick<SkillRow, 'id' | 'name' | 'desc'> & {
    shows?: Shows[]
    /** The skill whose effects it borrows. */
    looks?: number
    /** Milliseconds until it strikes, where nothing flies there. */
    strikesAfter?: number
  }

const HIGHEST = 6

function level(
  { shows = [], looks, strikesAfter = 0, ...skill }: Skill,
  lv: number,
  maxLv: number,
): SkillRow {
  const seen = looks ?? skill.id
  const shown = shows.map(show => show(seen))
  // whoever is hit shows it when what flies there has come
  const [, , delay = strikesAfter, time = 0] = shown.find(([kind]) => kind === EFFECT_TYPE.Fly_Pos) ?? []
  return {
    type: 0,
    vocation: 9,
    cd: 0,
    pCD: 850,
    waitPCD: 1,
    targetRule: 1,
    distance: 1,
    action: [ActionType.ATTACK, 400],
    selfEffect: [[EFFECT_TYPE.Critter_Owner, effect(seen, 1)], ...shown],
    hitEffect: [[EFFECT_TYPE.Critter_Owner, effect(seen, 3), delay + time]],
    ...skill,
    lv,
    maxLv,
    realId: `${skill.id}${String(lv).padStart(3, '0')}`,
  }
}

/** The skills of a job in the order in which they are shown. They rise with practice. */
export const learned = (job: JOB, skills: Skill[]): SkillRow[] =>
  skills.flatMap((skill, index) =>
    Array.from({ length: HIGHEST + 1 }, (_, lv) => ({
      ...level({ vocation: job, pos: index + 1, setting: index, ...skill }, lv, HIGHEST),
      proIndex: [job, index] as [number, number],
      // a tenth more with each level
      ...(skill.power && { power: skill.power * (1 + Math.max(0, lv - 1) / 10) }),
      ...(lv > 0 && lv < HIGHEST && { lvUpCost: ['spendShuLianDu'], lvUpCostPars: [50 * lv * lv] }),
    })),
  )

/** What monsters can do, at one level. */
export const wild = (skills: Skill[]): SkillRow[] => skills.map(skill => level(skill, 1, 1))

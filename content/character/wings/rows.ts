// The table rows of wings (翅膀) and fabao (法宝), which work alike: eight tiers of ten stars, skins, and bonds between
// three members. Their names are in `kinds.ts`; their strength and prices follow from the plan of the game's
// progression.
import type { BondRow, BondSkillRow, LadderRow, SkinRow } from '../../../src/character/wings/tables'
import { increaseFrom, scaled } from '../../items/sets'
import { materialOf } from '../../materials'
import {
  HIGHEST_LEVEL,
  MATERIAL_PER_HOUR,
  makeRising,
  minutesFrom,
  scaleStrength,
  step,
  strengthFrom,
  toAttributeColumns,
} from '../../progression'
import type { SystemId } from '../../systems'

interface Skin {
  name: string
  /** The id of the item that unlocks it. */
  item: string
  /** The name of that item. */
  thing: string
  icon: string
  /** The level of the first bosses that drop the item. */
  from: number
  /** Its model. */
  res: number
  skill: Skill
}
export interface Skill {
  id: string
  name: string
  desc: string
  icon: string
  magic: Record<string, string>
}
interface Bond {
  name: string
  icon: string
  /** Each member needs a tier, or a skin: "skin1" is the first. */
  members: readonly (readonly [name: string, needs: number | `skin${number}`])[]
  skills: readonly (readonly [star: number, skill: Skill])[]
}
export interface Kind {
  system: SystemId
  /** The system of its bonds, which opens separately. */
  bondSystem: SystemId
  /** The tiers, with their models. */
  tiers: readonly (readonly [name: string, res: number, icon: string])[]
  skins: readonly Skin[]
  bonds: readonly Bond[]
}

/** The stars of each tier. */
const STARS = 10
/** The share of tiers and stars in the planned strength. The skins give the rest. */
const LADDER = 0.85
/** Skins and bonds are as strong as planned for this many levels later. */
const AHEAD = 50
/** The stars of each member of a bond. */
const BOND_STARS = 5

/** The rows of all stars. Star 0 is the state before the first step, which is free. */
export function ladder({ system, tiers }: Kind): LadderRow[] {
  const stars = tiers.length * STARS
  return Array.from({ length: stars + 1 }, (_, star) => {
    const tier = Math.max(1, Math.ceil(star / STARS))
    const next = star > 0 && star < stars ? step(system, star + 1, stars) : null
    return {
      showid: star,
      type: tier,
      star,
      level: tier,
      name: tiers[tier - 1]?.[0] ?? '',
      openSvrTime: 0,
      ...(star
        ? toAttributeColumns(scaleStrength(LADDER, step(system, star, stars).gives))
        : { magic: [], magicPars: [] }),
      ...(next && { needItem: [[materialOf(system), next.material]] as [string, number][] }),
    }
  })
}

/** The model of each tier. */
export const modelRows = ({ tiers }: Kind) => tiers.map(([, res], i) => ({ type: i + 1, res }))

/** The rows of the skins, which have no levels. */
export const skinRows = ({ system, skins }: Kind): SkinRow[] =>
  skins.map(({ name, item, from, res, skill }, i) => ({
    id: i + 1,
    name,
    res,
    skillId: skill.id,
    xianshi: 1,
    needItem: [[item, 1]],
    ...toAttributeColumns(
      scaleStrength((1 - LADDER) / skins.length, strengthFrom(system, Math.min(HIGHEST_LEVEL, from + AHEAD))),
    ),
  }))

/** How much material raising a bond costs: as much as the same gain of life by tiers and stars between these levels. */
const piecesFor = (system: SystemId, life: number, from: number, to: number): number => {
  const foundPieces = (minutesFrom(from, to) * MATERIAL_PER_HOUR) / 60
  const lifeGained = strengthFrom(system, to).hp - strengthFrom(system, from).hp
  // tiers and stars give only the share `LADDER` of that life
  return Math.ceil((life * foundPieces) / LADDER / lifeGained)
}

/** The rows of the bonds: each member of a bond has stars of its own. */
export const bondRows = ({ system, bondSystem, bonds, tiers, skins }: Kind): BondRow[] =>
  bonds.flatMap(({ name: bond, icon: nameicon, members }, type) => {
    // by the plan, players raise one bond after the other; a member's unlocking is a step, too
    const steps = bonds.length * (BOND_STARS + 1)
    const dueAt = (star: number) => step(bondSystem, type * (BOND_STARS + 1) + star + 1, steps).level
    const worthAt = (star: number) => {
      const whole = strengthFrom(bondSystem, Math.min(HIGHEST_LEVEL, dueAt(star) + AHEAD))
      return scaled(1 / members.length / bonds.length, whole)
    }
    // unlocking the members gives half of what they are worth by then; the stars give the rest
    const [first, top] = [scaled(0.5, worthAt(0)), worthAt(BOND_STARS)]
    const worths = makeRising(
      Array.from({ length: BOND_STARS + 1 }, (_, star) => {
        const { hp, attack, armour } = scaled(star / BOND_STARS, increaseFrom(first, top))
        return { hp: first.hp + hp, attack: first.attack + attack, armour: first.armour + armour }
      }),
    )
    const pieces = piecesFor(system, top.hp - first.hp, dueAt(0), dueAt(BOND_STARS))
    // the first star costs one part of the material, the second one two parts, and so on
    const allParts = (BOND_STARS * (BOND_STARS + 1)) / 2
    return members.flatMap(([name, needs], subtype) =>
      worths.map((worth, star): BondRow => {
        const isTier = typeof needs === 'number'
        const skinId = isTier ? 0 : Number(needs.replace('skin', ''))
        return {
          type,
          subtype,
          star,
          name,
          bond,
          nameicon,
          imgicon: (isTier ? tiers[needs - 1]?.[2] : skins[skinId - 1]?.icon) ?? '',
          openSvrTime: 0,
          ...toAttributeColumns(worth),
          ...(star < BOND_STARS && {
            needItem: [[materialOf(system), Math.ceil((pieces * (star + 1)) / allParts)]],
          }),
          ...(isTier ? { lvlimit: needs } : { skinlimit: skinId }),
        }
      }),
    )
  })
export const bondSkillRows = ({ bonds }: Kind): BondSkillRow[] =>
  bonds.flatMap(({ skills }, type) => skills.map(([star, { id }]) => ({ type, star, skillId: id })))
/** The skills of all skins and bonds. */
export const skillsOf = ({ skins, bonds }: Kind): Skill[] => [
  ...skins.map(({ skill }) => skill),
  ...bonds.flatMap(({ skills }) => skills.map(([, skill]) => skill)),
]

// Legacy weapons: four divine (神兵) and four demonic ones (魔兵), each made of four parts. All parts of a weapon together
// give a bonus, which grows with the enemies that the player defeats from then on.
import { columnsOf, type GearSet, pieceOf, SINGLE_PIECES, scaled, strengthOfSet } from '../items/sets'

/** The parts of each weapon. */
const PARTS = 4

interface Weapon {
  name: string
  icon: string
  /** The id of the effect around the weapon. */
  effect: number
  /** The kind of enemies that count. */
  prey: keyof typeof preys
  /** The skills that work from the first tier of the parts on, and from the third. */
  skills: readonly Skill[]
}
interface Skill {
  name: string
  icon: string
  attribute: string
  value: number
  desc: string
}
const skill = (name: string, icon: string, attribute: string, value: number, desc: string): Skill => ({
  name,
  icon,
  attribute,
  value,
  desc,
})

/**
 * The kinds of enemies: their ranks (`quality` in `MonsterCfg`), and how many of them each tier needs for its full
 * bonus, besides those of the tiers before. A player usually defeats that many in ten hours.
 */
const preys = {
  ordinary: { desc: '寻常妖兽', ranks: [0, 1], count: 6000 },
  strong: { desc: '精英妖兽', ranks: [2], count: 120 },
  chiefs: { desc: '首领', ranks: [3, 4, 5], count: 30 },
} as const

/** The divine weapons (神兵). */
export const divine: readonly Weapon[] = [
  {
    name: '干将',
    icon: 'two-handed-sword',
    effect: 126,
    prey: 'ordinary',
    skills: [
      skill('剑胆', 'sword-brandish', 'mingZhongValue', 10, '命中+10'),
      skill('剑心通明', 'third-eye', 'baoJiRate', 0.02, '暴击率+2%'),
    ],
  },
  {
    name: '莫邪',
    icon: 'relic-blade',
    effect: 125,
    prey: 'strong',
    skills: [
      skill('柔水', 'water-splash', 'shanBiValue', 8, '闪避+8'),
      skill('情丝', 'crossed-swords', 'baoJiRate', 0.02, '暴击率+2%'),
    ],
  },
  {
    name: '鱼肠',
    icon: 'stiletto',
    effect: 704,
    prey: 'chiefs',
    skills: [
      skill('藏锋', 'cloak-dagger', 'baoJiRate', 0.015, '暴击率+1.5%'),
      skill('绝影', 'dodging', 'shanBiValue', 15, '闪避+15'),
    ],
  },
  {
    name: '巨阙',
    icon: 'broadsword',
    effect: 705,
    prey: 'ordinary',
    skills: [
      skill('镇岳', 'mountains', 'mingZhongValue', 12, '命中+12'),
      skill('开山', 'stone-crafting', 'attackSpeedRate', 0.03, '攻击速度+3%'),
    ],
  },
]
/** The demonic weapons (魔兵). */
export const demonic: readonly Weapon[] = [
  {
    name: '嗜血',
    icon: 'bloody-sword',
    effect: 706,
    prey: 'ordinary',
    skills: [skill('嗜血', 'bleeding-heart', 'baoJiRate', 0.03, '暴击率+3%')],
  },
  {
    name: '裂魂',
    icon: 'curvy-knife',
    effect: 704,
    prey: 'strong',
    skills: [skill('裂魂', 'soul-vessel', 'mingZhongValue', 20, '命中+20')],
  },
  {
    name: '焚天',
    icon: 'flaming-trident',
    effect: 146,
    prey: 'ordinary',
    skills: [skill('焚天', 'flame-spin', 'attackSpeedRate', 0.04, '攻击速度+4%')],
  },
  {
    name: '葬神',
    icon: 'rune-sword',
    effect: 16,
    prey: 'chiefs',
    skills: [skill('葬神', 'grim-reaper', 'shanBiValue', 20, '闪避+20')],
  },
]

const skillId = ({ prefix }: GearSet, type: number, index: number): string => `${prefix}${type}_${index}`
/** The tiers from which on the skills work. */
const SKILL_TIERS = [1, 3]

/** The share of a weapon's bonus for having all its parts. The rest is for defeated enemies. */
const WHOLE = 0.6

/** A row for each weapon in each tier. */
export const suitRows = (set: GearSet, weapons: readonly Weapon[]) =>
  weapons.flatMap(({ name, icon, effect, prey, skills }, i) =>
    Array.from(set.tiers.keys(), tier => {
      const slots = Array.from({ length: PARTS }, (_, part) => i * PARTS + part)
      const bonus = (share: number) =>
        columnsOf(scaled(((1 - SINGLE_PIECES) * share) / weapons.length, strengthOfSet(set, tier + 1)))
      const whole = bonus(WHOLE)
      const devoured = bonus(1 - WHOLE)
      const enemies = preys[prey]
      return {
        type: i + 1,
        equipLevel: tier + 1,
        position: slots.map(String),
        suitEffect: effect,
        name,
        icon,
        equips: slots.map(slot => pieceOf(set, tier + 1, slot)),
        clientmagic: whole.magic,
        clientmagicPars: whole.magicPars,
        clientTunshimagic: devoured.magic,
        clientTunshimagicPars: devoured.magicPars,
        desc: enemies.desc,
        count: enemies.count,
        prey: enemies.ranks,
        skill: skills.map((_, index) => [skillId(set, i + 1, index), SKILL_TIERS[index] ?? 1] as const),
        skillDesc: skills.map(({ desc }) => desc),
      }
    }),
  )

export const skillRows = (set: GearSet, weapons: readonly Weapon[]) =>
  weapons.flatMap(({ skills }, i) =>
    skills.map(({ name, icon, attribute, value, desc }, index) => ({
      id: skillId(set, i + 1, index),
      name,
      icon,
      lv: 1,
      desc,
      magic: [attribute],
      magicPars: [String(value)],
    })),
  )

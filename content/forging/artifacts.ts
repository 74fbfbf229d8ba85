// Immortal artifacts (仙器), and the relics that are worn with them.
import type { Drop } from '../../src/world/tables'
import type { Strength } from '../progression'

interface Artifact {
  name: string
  /** The artifact's picture, and the number of the effect around it. */
  icon: string
  effect: number
  /** The share of all artifacts' strength that it gives. */
  shares: Strength
  skill: { name: string; desc: string; icon: string; magic: Record<string, string> }
}

export const artifacts: readonly Artifact[] = [
  {
    name: '轩辕剑',
    icon: 'xianqi_jian',
    effect: 65,
    shares: { attack: 0.55, hp: 0.1, armour: 0.1 },
    skill: {
      name: '剑心',
      icon: 'sword-brandish',
      desc: '剑随心动，暴击率提高2%。',
      magic: { baoJiRate: '0.02' },
    },
  },
  {
    name: '东皇钟',
    icon: 'xianqi_zhong',
    effect: 120601,
    shares: { attack: 0.1, hp: 0.15, armour: 0.6 },
    skill: {
      name: '钟鸣',
      icon: 'ringing-bell',
      desc: '钟声护体，闪避提高4点。',
      magic: { shanBiValue: '4' },
    },
  },
  {
    name: '昊天塔',
    icon: 'xianqi_ta',
    effect: 120401,
    shares: { attack: 0.1, hp: 0.6, armour: 0.15 },
    skill: {
      name: '镇塔',
      icon: 'pagoda',
      desc: '宝塔镇身，生命提高2%。',
      magic: { hpRate: '0.02' },
    },
  },
  {
    name: '昆仑镜',
    icon: 'xianqi_jing',
    effect: 110601,
    shares: { attack: 0.25, hp: 0.15, armour: 0.15 },
    skill: {
      name: '照影',
      icon: 'mirror-mirror',
      desc: '镜照万物，命中提高5点。',
      magic: { mingZhongValue: '5' },
    },
  },
]
/** The id of an artifact's skill; `type` is the artifact's number. */
export const skillId = (type: number): string => `xianqi${type}`
/** The highest star: three stages of ten. */
export const STARS = 30

// ---- relics (仙器装备) ----

/** The share of the system's strength that the four relics give together; the artifacts give the rest. */
export const RELIC_SHARE = 0.2
/** The relics by their slots, with the share of each attribute that they give. */
export const relics = [
  { name: '灵珠', icon: 'pearl-necklace', gives: { attack: 0.5, hp: 0, armour: 0 } },
  { name: '宝印', icon: 'wax-seal', gives: { attack: 0.5, hp: 0, armour: 0.1 } },
  { name: '玉符', icon: 'tied-scroll', gives: { attack: 0, hp: 1, armour: 0.1 } },
  { name: '龟甲', icon: 'turtle-shell', gives: { attack: 0, hp: 0, armour: 0.8 } },
] as const
/** The tiers of relics, with the level from which on bosses drop them. */
export const relicTiers = [
  { from: 140, name: '青冥' },
  { from: 165, name: '赤霄' },
  { from: 190, name: '紫府' },
  { from: 220, name: '太虚' },
] as const
export const relicId = (tier: number, slot: number): string => `XQ${tier}${slot}`

/** The relics that a boss of a level drops. */
export function relicsAt(level: number): Drop[] {
  const tier = relicTiers.filter(({ from }) => from <= level).length
  return tier ? relics.map((_, slot): Drop => [relicId(tier, slot), 5]) : []
}

// Immortal artifacts, and the relics that are worn beside them.
import type { Drop } from '../../src/world/tables'
import type { Strength } from '../progression'

interface Artifact {
  name: string
  /** Its picture, and the effect around it. */
  icon: string
  effect: number
  /** Which part of what all artifacts give it has. */
  gives: Strength
  skill: { name: string; desc: string; icon: string; magic: Record<string, string> }
}

export const artifacts: readonly Artifact[] = [
  {
    name: '轩辕剑',
    icon: 'xianqi_jian',
    effect: 65,
    gives: { attack: 0.55, hp: 0.1, armour: 0.1 },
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
    gives: { attack: 0.1, hp: 0.15, armour: 0.6 },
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
    gives: { attack: 0.1, hp: 0.6, armour: 0.15 },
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
    gives: { attack: 0.25, hp: 0.15, armour: 0.15 },
    skill: {
      name: '照影',
      icon: 'mirror-mirror',
      desc: '镜照万物，命中提高5点。',
      magic: { mingZhongValue: '5' },
    },
  },
]
export const skillId = (type: number): string => `xianqi${type}`
/** Three stages of ten. */
export const STARS = 30

// ---- relics ----

/** The part of the whole that all four relics give together; the artifacts have the rest. */
export const RELICS = 0.2
export const relics = [
  { name: '灵珠', icon: 'pearl-necklace', gives: { attack: 0.5, hp: 0, armour: 0 } },
  { name: '宝印', icon: 'wax-seal', gives: { attack: 0.5, hp: 0, armour: 0.1 } },
  { name: '玉符', icon: 'tied-scroll', gives: { attack: 0, hp: 1, armour: 0.1 } },
  { name: '龟甲', icon: 'turtle-shell', gives: { attack: 0, hp: 0, armour: 0.8 } },
] as const
/** From these levels on bosses have better ones. */
export const relicTiers = [
  { from: 140, name: '青冥' },
  { from: 165, name: '赤霄' },
  { from: 190, name: '紫府' },
  { from: 220, name: '太虚' },
] as const
export const relicId = (tier: number, slot: number): string => `XQ${tier}${slot}`

/** What a boss has of them. */
export function relicsAt(level: number): Drop[] {
  const tier = relicTiers.filter(({ from }) => from <= level).length
  return tier ? relics.map((_, slot): Drop => [relicId(tier, slot), 5]) : []
}

import type { EquipRow } from '../../src/items/tables'
import { rows } from '../rows'
import { glow } from './ItemCfg'

// The first gear: three steps for each job. Ids begin with a letter, or they would be items.

const EQUIP = 2
const ALL = 3
/** By slot; bracelets and rings fit on both hands. */
const kinds = ['武器', '衣服', '头盔', '项链', '手镯', '手镯', '戒指', '戒指', '腰带', '鞋子']
/** By step: the level that it takes, its quality and its strength. */
const steps = [
  { needLv: 1, quality: 0, strength: 1 },
  { needLv: 8, quality: 1, strength: 3.5 },
  { needLv: 16, quality: 2, strength: 7 },
]

interface Kind {
  slot: number
  names: [string, string, string]
  iconId: string
  /** An attribute, and how much of it the first step gives: least and most, or a fixed amount. */
  gives: [attribute: string, least: number, most?: number][]
  job?: number
  /** Women's and men's models by step. */
  models?: [woman: number, man: number][]
}

const range = (strength: number, least: number, most?: number): string =>
  [least, most]
    .filter(value => value !== undefined)
    .map(value => Math.round(value * strength))
    .join(',')

const piece = ({ slot, names, iconId, gives, job = ALL, models }: Kind): EquipRow[] =>
  steps.map(({ needLv, quality, strength }, step) => ({
    itemId: `E${step + 1}${job}${slot}`,
    name: names[step] ?? '',
    quality,
    iconId,
    typeMain: EQUIP,
    type_str: kinds[slot] ?? '',
    discard: 1,
    otherIndex: EQUIP,
    putSpace: slot,
    itemLv: step * 10 + 1,
    dropEffect: glow(quality),
    needLv,
    needJob: job,
    classify: slot < 2 ? 1 : 2,
    ...Object.fromEntries(
      gives.flatMap(([attribute, least, most], i) => [
        [`mainAttr_${i}`, attribute],
        [`mainAttr_${i}Pars`, range(strength, least, most)],
      ]),
    ),
    ...(models && { resId: [0, 1, 2].map(worn => (worn === job ? (models[step] ?? [0, 0]) : [0, 0])) }),
  }))

const weapon = (
  job: number,
  names: Kind['names'],
  iconId: string,
  attribute: string,
  models: [number, number, number],
): EquipRow[] =>
  piece({
    ...{ slot: 0, job, names, iconId },
    gives: [[attribute, 3, 6]],
    models: models.map(model => [model, model]),
  })

const robe = (job: number, names: Kind['names'], first: number): EquipRow[] =>
  piece({
    ...{ slot: 1, job, names, iconId: job === 0 ? 'chest-armor' : 'robe' },
    gives: [
      ['pDefenseValue', 2, 4],
      ['mDefenseValue', 2, 4],
      ['hpValue', 15],
    ],
    // the second and the third step look alike
    models: [0, 1, 1].map(step => [first + 100 + step, first + step]),
  })

export default rows('EquipCfg', { key: ['itemId'] }, [
  ...weapon(0, ['铁刀', '斩马刀', '烈焰巨剑'], 'broadsword', 'pAttackValue', [3101, 3101, 3102]),
  ...weapon(1, ['木杖', '水晶杖', '星辰杖'], 'wizard-staff', 'mAttackValue', [3201, 3201, 3201]),
  ...weapon(2, ['桃木剑', '青锋剑', '七星剑'], 'katana', 'dAttackValue', [3301, 3301, 3301]),
  ...robe(0, ['粗布战衣', '玄铁甲', '镇岳甲'], 2411),
  ...robe(1, ['粗布法袍', '流云法袍', '星河法袍'], 2421),
  ...robe(2, ['粗布道袍', '青玄道袍', '紫霄道袍'], 2431),
  ...piece({
    slot: 2,
    names: ['铜盔', '铁盔', '银盔'],
    iconId: 'visored-helm',
    gives: [['pDefenseValue', 1, 2]],
  }),
  ...piece({
    slot: 3,
    names: ['骨链', '玉坠', '明珠链'],
    iconId: 'necklace',
    gives: [['publicAttackValue', 1, 2]],
  }),
  ...piece({
    slot: 4,
    names: ['皮护腕', '铁护腕', '银护腕'],
    iconId: 'bracer',
    gives: [['mDefenseValue', 1, 2]],
  }),
  ...piece({
    slot: 6,
    names: ['铜戒', '银戒', '金戒'],
    iconId: 'ring',
    gives: [['publicAttackValue', 1, 2]],
  }),
  ...piece({ slot: 8, names: ['麻腰带', '皮腰带', '玉腰带'], iconId: 'belt', gives: [['hpValue', 12]] }),
  ...piece({ slot: 9, names: ['草鞋', '皮靴', '云靴'], iconId: 'boots', gives: [['hpValue', 10]] }),
])

// What the holy artifacts (圣器) give at each level of awakening (觉醒), and what the next level costs.
import type { BlowEffects } from '../../src/combat/tables'
import { ItemIndex } from '../../src/items/things/ItemConst'
import type { AwakenRow } from '../../src/items/worn/tables'
import { holyPiece } from '../cultivation/holy'
import { attributesOfSlot, highestLevel, priceOf, slotsOf } from '../forging/slots'
import { materialOf } from '../materials'
import { rows } from '../rows'

const ID = 'so_juexing'
const TOP = highestLevel(ID)

/** The additional attribute of each slot: its id, the gain for each level, and its name. */
const traits = [
  ['mingZhongValue', 1, '命中'],
  ['shanBiValue', 1, '闪避'],
  ['shanBiValue', 1, '闪避'],
  ['mingZhongValue', 1, '命中'],
  ['baoJiRate', 0.001, '暴击率'],
  ['baoJiRate', 0.001, '暴击率'],
  ['mingZhongValue', 1, '命中'],
] as const

/** The skill of each slot: its effect, name and text, and the gain in percent for each grade. */
const skills: readonly [
  gift: keyof BlowEffects,
  name: string,
  desc: (percent: number) => string,
  each: number,
][] = [
  ['cuts', '穿云', percent => `伤害的${percent}%无视护甲`, 1],
  ['immune', '山河', percent => `受击时有${percent}%几率毫发无伤`, 0.5],
  ['shields', '天幕', percent => `受击时有${percent}%几率撑开天幕，挡下三击`, 0.3],
  ['lucky', '长明', percent => `${percent}%几率打出幸运一击，伤害提高五成`, 1],
  ['drain', '如意', percent => `造成伤害的${percent}%化为自身生命`, 0.5],
  ['fatal', '断龙', percent => `${percent}%几率打出致命一击，伤害翻倍`, 0.5],
  ['superb', '龙吟', percent => `${percent}%几率打出卓越一击，伤害提高八成`, 0.5],
]
/** The levels between two grades of a skill. */
const GRADE = 5

/** The effect of a slot's skill at a level. The text also says when the next grade comes. */
function skillAt(place: number, level: number): BlowEffects & { desc2?: string } {
  const [gift, name, desc, each] = skills[place] ?? []
  if (!gift || !desc || !each) return {}
  const percentAt = (grade: number) => Math.round(grade * each * 10) / 10
  const currentGrade = Math.floor(level / GRADE)
  const next = (currentGrade + 1) * GRADE
  if (!currentGrade) return { desc2: `${name}（觉醒${next}级领悟）：${desc(each)}` }
  const rises = next <= TOP ? `（觉醒${next}级升至${percentAt(currentGrade + 1)}%）` : ''
  return { [gift]: percentAt(currentGrade), desc2: `${name}：${desc(percentAt(currentGrade))}${rises}` }
}

export default rows(
  'EquipAwakenCfg',
  { key: ['place', 'level'], references: { itemIds: 'ItemCfg', defaultEquip: 'EquipCfg' } },
  slotsOf(ID).flatMap(place =>
    Array.from({ length: TOP + 1 }, (_, level): AwakenRow => {
      const [trait = '', each = 0, name = ''] = traits[place] ?? []
      const amount = Math.round(level * each * 1000) / 1000
      const [ids, values] = attributesOfSlot(ID, place, level)
      return {
        weiDu: [ItemIndex.shengqi],
        place,
        level,
        defaultEquip: holyPiece(place, level),
        ...(level < TOP && { itemIds: [materialOf(ID)], itemCounts: [priceOf(ID, level + 1).pieces] }),
        ...(level && { magicAttr: [...ids, trait], magicAttrPars: [...values, amount] }),
        ...(level && { desc1: `${name}+${each < 1 ? `${Math.round(amount * 1000) / 10}%` : amount}` }),
        ...skillAt(place, level),
      }
    }),
  ),
)

import { DataManager } from '../config/DataManager'
import { COLOR_CONST } from '../config/enums'
import type { ItemMARow } from '../items/tables'
import { GameAPI } from './GameAPI'
import { HtmlUtils } from './HtmlUtils'
import { MyLog } from './MyLog'
import { multiply, subtract } from './numbers'
import { ofJob } from './ofJob'

type Id = string | number
type Range = readonly [from: number, to: number]
/** Ids of attributes (`ItemMACfg`). */
export type Magics = readonly Id[] | null | undefined
/** The values of such attributes, in the same order. */
export type MagicValues = readonly unknown[] | null | undefined

interface TextOptions {
  /** The text between name and value. With it, the result has no colours. */
  join?: string
  onlyValue?: boolean
  valueColor?: string | undefined
}
/** A line that compares an attribute before and after an upgrade. */
export interface ComparedLine {
  name: string
  value: string
  /** By how much the upgrade changes the value. */
  change?: string | undefined
  /** The colour in which the attribute is written. */
  sysColor?: string
}

const isNone = (value: unknown): boolean => !value || (Array.isArray(value) && !value.length)
/** A single value is a range from it to itself. */
const rangeOf = (value: unknown): Range =>
  Array.isArray(value) ? [Number(value[0]), Number(value[1])] : [Number(value), Number(value)]

const JOB_COUNT = 3

/** Formats the attributes that equipment, titles and other features give: names by their ids, with their values. */
export class MagicManager {
  /** Attributes that players never see. */
  static readonly noShowAttIds: readonly string[] = ['mpRecoveryDouble', 'realMoveSpeed']
  /** Attributes that stand for a skill. They have no number that could be compared. */
  static readonly #skillAttIds: readonly string[] = ['addPassiveSkillBF', 'daoDaoQieGe']
  /** The attack attribute of each job. Players see only that of their own job. */
  static readonly jobAttIds: readonly string[] = ['pAttackValue', 'mAttackValue', 'dAttackValue']

  /** The row of an attribute. */
  static getMagicCfgById(id: Id): ItemMARow | undefined {
    return DataManager.getData('ItemMACfg', id)
  }
  /** The name of an attribute. Some have another one for each job. */
  static getMagicNameById(id: Id): string | undefined {
    const row = MagicManager.getMagicCfgById(id)
    if (!row) MyLog.log('没有配置', id)
    return row && ofJob(row.name, GameAPI.me.job)
  }
  /** The colour in which an attribute is written. */
  static getMagicColorById(id: Id): string {
    return MagicManager.getMagicCfgById(id)?.sysColor || COLOR_CONST.DEFAULT_MAIN
  }

  /**
   * Parses a value: a number, or a range such as "10,20" or [10, 20]. "1#2#3" and a list of three have a value for each
   * job, and each end of a range can have one, too: ["1#2#3", "4#5#6"].
   */
  static parseAttValue(value: unknown, job = 0): unknown {
    if (Array.isArray(value)) {
      if (value.length === JOB_COUNT) return MagicManager.parseAttValue(value[job], job)
      const [first, second] = value
      if (value.length !== 2) return Number(first)
      return typeof first === 'string' ? [first, second].map(part => Number(ofJob(String(part), job))) : value
    }
    if (typeof value !== 'string') return value
    const [first, second] = ofJob(value, job).split(',')
    return second === undefined ? Number(first) : [Number(first), Number(second)]
  }

  /** The text of a value: "5", "10-20" or "7%". Percentages are the same for all jobs. */
  static #valueText(row: ItemMARow, value: unknown): string {
    const percent = (part: unknown) => `${multiply(Number(part), 100)}%`
    let parsed: unknown
    if (row.isPercent !== 1) parsed = MagicManager.parseAttValue(value, GameAPI.me.job)
    else parsed = Array.isArray(value) ? value.map(percent) : percent(value)
    if (!Array.isArray(parsed)) return String(parsed)
    return parsed.length === 2 ? parsed.join('-') : String(parsed[0])
  }

  /** The text "生命：10-20", in the attribute's own colour. */
  static getMagicAttrTxt(id: Id, value: unknown, { join, onlyValue, valueColor }: TextOptions = {}): string {
    const [name, text] = MagicManager.nameAndValue(id, value)
    if (text === undefined) return name
    if (join !== undefined) return name + join + text
    if (onlyValue) return text
    const color = MagicManager.getMagicColorById(id)
    return HtmlUtils.setColor(`${name}：`, color) + HtmlUtils.setColor(text, valueColor ?? color)
  }
  /** The attribute's name and value. For an unknown id, only a text that says so. */
  static nameAndValue(id: Id, value: unknown): [name: string, value?: string] {
    const row = MagicManager.getMagicCfgById(id)
    const name = MagicManager.getMagicNameById(id)
    if (!row || name === undefined) return [`没有配置${id}`]
    return [name, MagicManager.#valueText(row, value)]
  }

  /** Whether the player may see an attribute: the attack of other jobs is hidden. */
  static isShowMagicId(id: Id): boolean {
    const name = String(id)
    const attack = MagicManager.jobAttIds.indexOf(name)
    return !MagicManager.noShowAttIds.includes(name) && (attack < 0 || attack === GameAPI.me.job)
  }
  /** The attributes that the player may see, as two lists in the same order. */
  static getNewMagicsAndPars(ids: Magics, values: MagicValues): [ids: Id[], values: unknown[]] {
    if (!ids || !values) return [[], []]
    const kept = [...ids.keys()].filter(i => MagicManager.isShowMagicId(ids[i] ?? ''))
    return [kept.map(i => ids[i] ?? ''), kept.map(i => values[i])]
  }

  /** Compares two lists of attributes, such as those of the current level and of the next. */
  static getCompareMagicAttr(
    ids: Magics,
    values: MagicValues,
    nextIds?: Magics,
    nextValues?: MagicValues,
  ): ComparedLine[] {
    const now = valuesById(ids, values)
    const next = valuesById(nextIds, nextValues)
    // before the first and after the last level, one of the lists is empty
    const longer = next.size > now.size ? next : now
    return [...longer.keys()]
      .filter(id => !MagicManager.#skillAttIds.includes(id))
      .map(id => compare(id, now.get(id), next.get(id)))
  }

  /** Increases every number in the text by `rate`: 0.1 adds 10 percent. */
  static getRateMagic(text: string, rate = 0): string {
    return text.replace(/-?\d+(\.\d+)?/g, number => String(Math.round(multiply(Number(number), 1 + rate))))
  }
}

/** The values of the attributes that players see, by their ids. */
function valuesById(ids: Magics, values: MagicValues): Map<string, unknown> {
  const [shownIds, shownValues] = MagicManager.getNewMagicsAndPars(ids, values)
  return new Map(shownIds.map((id, i) => [String(id), shownValues[i]]))
}

/** Compares an attribute's current value with the next one. Without a next one, the line shows no change. */
function compare(id: string, now: unknown, next: unknown): ComparedLine {
  const sysColor = MagicManager.getMagicCfgById(id)?.sysColor ?? ''
  const format = (amount: unknown) => MagicManager.nameAndValue(id, amount ?? 0)
  if (isNone(next)) {
    const [name, value = ''] = format(now)
    return { name, value, sysColor }
  }
  const { job } = GameAPI.me
  const after = MagicManager.parseAttValue(next, job)
  const zero = Array.isArray(after) ? [0, 0] : 0
  const before = isNone(now) ? zero : MagicManager.parseAttValue(now, job)
  const [fromBefore, toBefore] = rangeOf(before)
  const change = Array.isArray(after)
    ? [subtract(Number(after[0]), fromBefore), subtract(Number(after[1]), toBefore)]
    : subtract(Number(after), fromBefore)
  const [name, value = ''] = format(before)
  return { name, value, change: format(change)[1] ?? '', sysColor }
}

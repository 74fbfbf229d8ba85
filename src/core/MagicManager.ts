import { DataManager } from '../config/DataManager'
import { COLOR_CONST } from '../config/enums'
import type { ItemMARow } from '../items/tables'
import { GameAPI } from './GameAPI'
import { HtmlUtils } from './HtmlUtils'
import { MyLog } from './MyLog'
import { multiply, subtract } from './numbers'
import { ofJob } from './ofJob'

type Id = string | number
type Range = readonly [least: number, most: number]
export type Magics = readonly Id[] | null | undefined
export type MagicValues = readonly unknown[] | null | undefined

interface TextOptions {
  /** Stands between name and value, without colours. */
  join?: string
  onlyValue?: boolean
  valueColor?: string | undefined
}
/** A line of windows in which something is raised. */
export interface ComparedLine {
  name: string
  value: string
  /** What the second list has more. */
  change?: string | undefined
  sysColor?: string
}

const isNone = (value: unknown): boolean => !value || (Array.isArray(value) && !value.length)

/** Writes what equipment, titles and much else gives: the attributes, by their ids, with their values. */
export class MagicManager {
  static readonly noShowAttIds: readonly string[] = ['mpRecoveryDouble', 'realMoveSpeed']
  /** The attack of each job, which the others don't see. */
  static readonly jobAttIds: readonly string[] = ['pAttackValue', 'mAttackValue', 'dAttackValue']

  static getMagicCfgById(id: Id): ItemMARow | undefined {
    return DataManager.getData('ItemMACfg', id)
  }
  static getMagicNameById(id: Id): string | undefined {
    const row = MagicManager.getMagicCfgById(id)
    if (!row) MyLog.log('没有配置', id)
    return row && ofJob(row.name, GameAPI.me.job)
  }
  static getMagicColorById(id: Id): string {
    return MagicManager.getMagicCfgById(id)?.sysColor || COLOR_CONST.DEFAULT_MAIN
  }

  /** "10,20" is a range, "1#2#3" has a value for each job, as has a list of three. */
  static parseAttValue(value: unknown, job = 0): unknown {
    if (Array.isArray(value)) {
      if (value.length === 3) return MagicManager.parseAttValue(value[job], job)
      const [first, second] = value
      if (value.length !== 2) return Number(first)
      return typeof first === 'string' ? [first, second].map(part => Number(ofJob(String(part), job))) : value
    }
    if (typeof value !== 'string') return value
    const [first, second] = ofJob(value, job).split(',')
    return second === undefined ? Number(first) : [Number(first), Number(second)]
  }

  static #valueText(row: ItemMARow, value: unknown): string {
    const percent = (part: unknown) => `${multiply(Number(part), 100)}%`
    let read: unknown
    if (row.isPercent !== 1) read = MagicManager.parseAttValue(value, GameAPI.me.job)
    else read = Array.isArray(value) ? value.map(percent) : percent(value)
    return Array.isArray(read) ? (read.length === 2 ? read.join('-') : String(read[0])) : String(read)
  }

  /** "生命：10-20", in the attribute's own colour. */
  static getMagicAttrTxt(id: Id, value: unknown, { join, onlyValue, valueColor }: TextOptions = {}): string {
    const [name, text] = MagicManager.nameAndValue(id, value)
    if (text === undefined) return name
    if (join !== undefined) return name + join + text
    if (onlyValue) return text
    const own = MagicManager.getMagicColorById(id)
    return HtmlUtils.setColor(`${name}：`, own) + HtmlUtils.setColor(text, valueColor ?? own)
  }
  /** Without a row only a text that says so. */
  static nameAndValue(id: Id, value: unknown): [name: string, value?: string] {
    const row = MagicManager.getMagicCfgById(id)
    const name = MagicManager.getMagicNameById(id)
    if (!row || name === undefined) return [`没有配置${id}`]
    return [name, MagicManager.#valueText(row, value)]
  }

  static isShowMagicId(id: Id): boolean {
    const name = String(id)
    const attack = MagicManager.jobAttIds.indexOf(name)
    return !MagicManager.noShowAttIds.includes(name) && (attack < 0 || attack === GameAPI.me.job)
  }
  /** Those that the player is shown. */
  static getNewMagicsAndPars(ids: Magics, values: MagicValues): [ids: Id[], values: unknown[]] {
    if (!ids || !values) return [[], []]
    const kept = [...ids.keys()].filter(i => MagicManager.isShowMagicId(ids[i] ?? ''))
    return [kept.map(i => ids[i] ?? ''), kept.map(i => values[i])]
  }

  static getCompareMagicAttr(
    ids: Magics,
    values: MagicValues,
    nextIds?: Magics,
    nextValues?: MagicValues,
  ): ComparedLine[] {
    const read = (ids: Magics, values: MagicValues) => {
      const [kept, theirs] = MagicManager.getNewMagicsAndPars(ids, values)
      return new Map(kept.map((id, i) => [String(id), theirs[i]]))
    }
    const [now, next] = [read(ids, values), read(nextIds, nextValues)]
    const walked = next.size > now.size ? next : now
    return [...walked.keys()]
      .filter(id => id !== 'addPassiveSkillBF' && id !== 'daoDaoQieGe')
      .map(id => compare(id, now.get(id), next.get(id)))
  }

  /** Every number of the text, raised by `rate`. */
  static getRateMagic(text: string, rate = 0): string {
    return text.replace(/-?\d+(\.\d+)?/g, number => String(Math.round(multiply(Number(number), 1 + rate))))
  }
}

function compare(id: string, now: unknown, next: unknown): ComparedLine {
  const sysColor = MagicManager.getMagicCfgById(id)?.sysColor ?? ''
  const write = (value: unknown) => MagicManager.nameAndValue(id, value ?? 0)
  if (isNone(next)) {
    const [name, value = ''] = write(now)
    return { name, value, sysColor }
  }
  const { job } = GameAPI.me
  const then = MagicManager.parseAttValue(next, job)
  const before = isNone(now) ? undefined : MagicManager.parseAttValue(now, job)
  const isRange = Array.isArray(then)
  const current = before ?? (isRange ? [0, 0] : 0)
  const from: Range = Array.isArray(current)
    ? [Number(current[0]), Number(current[1])]
    : [Number(current), Number(current)]
  const change = isRange
    ? from.map((part, i) => subtract(Number(then[i]), part))
    : subtract(Number(then), from[0])
  const [name, value = ''] = write(current)
  return { name, value, change: write(change)[1] ?? '', sysColor }
}

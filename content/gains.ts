// Finds levels in the design tables that cost something but give nothing.
import type { JOB } from '../src/config/enums'
import { ofJob } from '../src/core/ofJob'
import type { Source } from './rows'

type Cells = Readonly<Record<string, unknown>>
/** The attributes that a row gives, by their ids, each with its value for every job. */
type Gains = ReadonlyMap<string, readonly number[]>

const jobs: readonly JOB[] = [0, 1, 2]
/**
 * The value for each job. Cells hold a number, "least,most", or one of these for each job. The two ends of a range are
 * added up, so that a level counts as higher if either end rises.
 */
const valuesOf = (value: unknown): number[] =>
  jobs.flatMap(job => {
    const [least = 0, most = least] = ofJob(String(value ?? 0), job)
      .split(',')
      .map(Number)
    return least + most
  })

/**
 * The attributes that a row gives, by slot; the key is '' if the row isn't about slots. All tables have the same shape,
 * under different names: a column with the ids of attributes, and after it a column with their values, whose name ends
 * in "Pars" or, for example, "Pars2". Rows about several slots have a column of values for each: `part0`, `part1` and
 * so on.
 */
function gainsOf(row: Cells, attributes: ReadonlySet<string>): Map<string, Gains> {
  const columns = Object.keys(row)
  const gains = new Map<string, readonly number[]>()
  const gainsBySlot = new Map<string, Gains>()
  for (const [i, column] of columns.entries()) {
    const list = [row[column]].flat()
    if (/^part\d+$/.test(column) && Array.isArray(row[column]))
      gainsBySlot.set(column, new Map(list.map((value, place) => [`${place}`, valuesOf(value)])))
    if (!list.length || !list.every(id => attributes.has(String(id)))) continue
    const valueColumn = columns.slice(i + 1).find(name => /pars\d?$/i.test(name))
    if (!valueColumn) continue
    for (const [place, value] of [row[valueColumn]].flat().entries())
      gains.set(`${column} ${list[place]}`, valuesOf(value))
  }
  return gains.size ? gainsBySlot.set('', gains) : gainsBySlot
}

/** The name of the column with the level. It is a number with which the key of every row ends. */
function levelIn(entries: Source['entries']): string | undefined {
  const names = Object.keys(entries[0]?.[1] ?? {}).filter(name => /^(id|star)$|(lv|level)$/i.test(name))
  return names.find(name =>
    entries.every(([key, row]) => {
      const level = (row as Cells)[name]
      return typeof level === 'number' && key.endsWith(`${level}`)
    }),
  )
}

/** A message for each level that gives some job no more than the level before. */
export function idleLevels({ name, entries, levels }: Source, attributes: ReadonlySet<string>): string[] {
  const column = levelIn(entries)
  if (!column || levels === false) return []
  const rows = entries.map(([key, row]) => ({
    key,
    level: Number((row as Cells)[column]),
    gains: gainsOf(row as Cells, attributes),
  }))
  return rows.flatMap(({ key, level, gains }, i) => {
    const before = rows[i - 1]
    if (!before || level !== before.level + 1) return []
    // a row below the first level that counts only shows what that level will give
    const earlierGains = before.level < levels ? undefined : before.gains
    const isMore = (slot: string, job: JOB): boolean =>
      [...(gains.get(slot) ?? [])].some(
        ([id, values]) => (values[job] ?? 0) > (earlierGains?.get(slot)?.get(id)?.[job] ?? 0),
      )
    const slots = new Set([...gains.keys(), ...before.gains.keys()])
    const isIdle = [...slots].some(slot => jobs.some(job => !isMore(slot, job)))
    return isIdle ? [`${name} ${key} gives no more than the level before`] : []
  })
}

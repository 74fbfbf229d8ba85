// All design tables as typed rows. The content build packs them for the client, and the server reads them directly.
import { readdirSync } from 'node:fs'
import { DataConst, type TableName } from '../src/config/DataConst'
import type { Row } from '../src/config/tables'
import { idleLevels } from './gains'
import type { Link, Source } from './rows'

const folder = new URL('./tables/', import.meta.url)

async function read(file: string): Promise<Source> {
  const name = file.split('.')[0] ?? ''
  const { default: source } = (await import(/* @vite-ignore */ new URL(file, folder).href)) as {
    default: Source
  }
  if (source.name !== name) throw new Error(`content/tables/${file} holds rows of ${source.name}`)
  return source
}

/** The name by which files are sorted, so that `ItemCfg.ts` comes before `ItemCfg.gems.ts`. */
const sortName = (file: string): string => file.replace(/\.ts$/, '')
const files = readdirSync(folder).filter(file => /^\w+(\.(?!test)\w+)?\.ts$/.test(file))
const sources: Source[] = []
// one after the other, because Node.js 26 can return modules too early if many that depend on each other load at once
for (const file of files.sort((a, b) => (sortName(a) < sortName(b) ? -1 : 1))) sources.push(await read(file))

const tables = new Map<TableName, Map<string, unknown>>()
for (const name of Object.values(DataConst)) tables.set(name, new Map())
for (const { name } of sources) if (!tables.has(name)) tables.set(name, new Map())
for (const source of sources)
  for (const [key, value] of source.entries) {
    const { name } = source
    const rowsByKey = tables.get(name)
    if (rowsByKey?.has(key)) throw new Error(`${name} has two rows "${key}"`)
    rowsByKey?.set(key, value)
  }

/** All ids by which rows name rows of other tables, or windows. */
export const links: readonly Link[] = sources.flatMap(source => source.links)

/** A message for each level that costs something but gives nothing. */
export const idle = (): string[] => {
  const attributes = new Set(entries('ItemMACfg').keys())
  return sources.flatMap(source => idleLevels(source, attributes))
}

/** The names of all tables. */
export const names: readonly TableName[] = [...tables.keys()]

/** The rows of a table under their keys, in stored order. */
export function entries<T extends TableName>(name: T): ReadonlyMap<string, Row<T>> {
  return tables.get(name) as ReadonlyMap<string, Row<T>>
}

/** The rows of a table in stored order. */
export function table<T extends TableName>(name: T): readonly Row<T>[] {
  return [...entries(name).values()]
}

/** The row with this key; several values are joined by "_". */
export function findRow<T extends TableName>(name: T, ...key: (string | number)[]): Row<T> | undefined {
  return entries(name).get(key.join('_'))
}

// Packs the design tables: one archive for the game, one for the names that are drawn before it is loaded. Each
// holds a JSON list of [key, row] for every table that has rows.
import { strToU8, zipSync } from 'fflate'
import { DataConst, type TableName } from '../../src/config/DataConst'
import type { Output } from '../output'
import type { Link } from '../rows'

export const inputs = [
  'content/tables',
  'content/tables.ts',
  'content/rows.ts',
  'content/skills.ts',
  // what the tables are made from
  'content/progression.ts',
  'content/systems.ts',
  'content/drops.ts',
  'content/places.ts',
  'content/grounds',
  'content/story',
  'content/figure.ts',
  'content/figures',
  'content/wings',
  'content/auras.ts',
  'src/config/DataConst.ts',
]

const nameTables: readonly TableName[] = ['UserName1Data', 'UserName2Data']

export default async function packTables(out: Output): Promise<void> {
  const { entries, links } = await import('../tables')
  const broken = brokenLinks(links, (name, key) => entries(name).has(key))
  if (broken.length) throw new Error(`rows that point to nothing:\n${broken.join('\n')}`)

  const pack = (names: readonly TableName[]): Uint8Array => {
    const filled = names.filter(name => entries(name).size)
    return zipSync(
      Object.fromEntries(filled.map(name => [`${name}.json`, strToU8(JSON.stringify([...entries(name)]))])),
      // the same rows give the same bytes
      { mtime: new Date(1980, 0, 1) },
    )
  }
  const gameTables = Object.values(DataConst).filter(name => !nameTables.includes(name))
  out.add('BundleData', 'config/tables', pack(gameTables), 'zip')
  out.add('BundleData', 'config/names', pack(nameTables), 'zip')
}

/** The links whose row is in none of the tables where it may stand, each as a line. */
export function brokenLinks(
  links: readonly Link[],
  has: (table: TableName, key: string) => boolean,
): string[] {
  return links
    .filter(({ id, to }) => !to.some(table => has(table, id)))
    .map(
      ({ from, id, to }) =>
        `${from} names "${id}", which ${to.join(' and ')} lack${to.length > 1 ? '' : 's'}`,
    )
}

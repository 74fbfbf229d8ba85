// Builds the page and its content, each only if its sources have changed.
import { createHash } from 'node:crypto'
import { readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { readFile, rename, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress } from 'node:zlib'
import { root, run, tools } from './install.mjs'

// whole folders, so that new files needn't be added here
const sources = [
  'src',
  'protocol',
  'public',
  'content',
  'scripts',
  'index.html',
  'vite.config.ts',
  'package-lock.json',
]
/** Folders inside the sources that don't belong to the page: generated code, and content that is built separately. */
const ignored = ['protocol/gen', 'content/art', 'content/maps', 'content/sound', 'content/vista'].map(path =>
  join(root, path),
)
const stampFile = join(root, 'dist/client.stamp')

/**
 * A hash that changes with the name, size or time of any source file, and with the settings that are built into the
 * page.
 */
function stamp() {
  const hash = createHash('sha256')
  /** @param {string} path */
  const walk = path => {
    const stat = statSync(path, { throwIfNoEntry: false })
    if (ignored.includes(path)) return
    if (stat?.isDirectory()) for (const name of readdirSync(path)) walk(join(path, name))
    else if (!/\.test\.\w+$/.test(path)) hash.update(`${path} ${stat?.size} ${stat?.mtimeMs}\n`)
  }
  for (const source of sources) walk(join(root, source))
  for (const [name, value] of Object.entries(process.env).sort())
    if (name.startsWith('VITE_')) hash.update(`${name}=${value}\n`)
  return hash.digest('hex')
}

/** The hash of the last build; empty if there is none. */
function lastStamp() {
  try {
    // throws if the page has been deleted
    statSync(join(root, 'dist/client/index.html'))
    return readFileSync(stampFile, 'utf8')
  } catch {
    return ''
  }
}

/** Builds the page into `dist/client`. Returns an error message, or an empty text. */
export async function buildClient() {
  // computed before the build, so that changes during it cause another one
  const now = stamp()
  if (now === lastStamp()) return ''
  const { code, output } = await run('node', [tools.vite, 'build', '--logLevel', 'warn'], { quiet: true })
  if (code) return output
  writeFileSync(stampFile, now)
  return ''
}

/** Builds tables, maps and pictures into `dist/res`. Returns an error message, or an empty text. */
export async function buildContent() {
  const { code, output } = await run('node', ['--import', 'tsx', 'content/build.ts'], { quiet: true })
  return code ? output : ''
}

/** Files from this size in bytes on are compressed in advance. */
const LARGE = 20_000
const texts = /\.(js|css|json|txt)$/

/**
 * Compresses the large text files in these folders as much as possible, each into a file ".br" next to it. The server
 * compresses the others at the first request, less but faster.
 * @param {string[]} folders
 */
export async function packLarge(folders = ['dist/client', 'dist/res'].map(name => join(root, name))) {
  const names = folders.flatMap(folder =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map(name => join(folder, name)),
  )
  const existing = new Set(names)
  for (const name of names) if (name.endsWith('.br') && !existing.has(name.slice(0, -3))) rmSync(name)
  const waiting = names.filter(name => {
    if (!texts.test(name)) return false
    const { size, mtimeMs } = statSync(name)
    const packedAt = statSync(`${name}.br`, { throwIfNoEntry: false })?.mtimeMs ?? 0
    return size >= LARGE && packedAt < mtimeMs
  })
  await Promise.all(
    waiting.map(async file => {
      const part = `${file}.${process.pid}`
      const packed = await promisify(brotliCompress)(await readFile(file))
      // renamed when it is complete, so that nobody gets half a file
      await writeFile(part, packed)
      await rename(part, `${file}.br`)
    }),
  )
}

// Builds the page and what it loads, each only when something it is made from has changed.
import { createHash } from 'node:crypto'
import { readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { readFile, rename, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress } from 'node:zlib'
import { root, run, tools } from './install.mjs'

// whole folders, so that nothing new has to be named here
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
/** What is made from the sources, and what only the server hands out. */
const others = ['protocol/gen', ...['art', 'maps', 'sound', 'vista'].map(name => `content/${name}`)].map(
  path => join(root, path),
)
const stampFile = join(root, 'dist/client.stamp')

/** Changes with the name, size or time of any source of the page, and with the settings that are built into it. */
function stamp() {
  const hash = createHash('sha256')
  /** @param {string} path */
  const walk = path => {
    const stat = statSync(path, { throwIfNoEntry: false })
    if (others.includes(path)) return
    if (stat?.isDirectory()) for (const name of readdirSync(path)) walk(join(path, name))
    else if (!/\.test\.\w+$/.test(path)) hash.update(`${path} ${stat?.size} ${stat?.mtimeMs}\n`)
  }
  for (const source of sources) walk(join(root, source))
  for (const [name, value] of Object.entries(process.env).sort())
    if (name.startsWith('VITE_')) hash.update(`${name}=${value}\n`)
  return hash.digest('hex')
}

function lastStamp() {
  try {
    return statSync(join(root, 'dist/client/index.html')) && readFileSync(stampFile, 'utf8')
  } catch {
    return ''
  }
}

/** The page, into `dist/client`. Says what went wrong, or nothing. */
export async function buildClient() {
  // taken before the build: what changes while it runs is seen by the next one
  const now = stamp()
  if (now === lastStamp()) return ''
  const { code, output } = await run('node', [tools.vite, 'build', '--logLevel', 'warn'], { quiet: true })
  if (code) return output
  writeFileSync(stampFile, now)
  return ''
}

/** Tables, maps and pictures, into `dist/res`. */
export async function buildContent() {
  const { code, output } = await run('node', ['--import', 'tsx', 'content/build.ts'], { quiet: true })
  return code ? output : ''
}

/** Bytes from which on a file is worth the time that tight packing takes. */
const LARGE = 20_000
const texts = /\.(js|css|json|txt)$/

/**
 * Packs the large texts in these folders as tightly as can be, each into a file beside it. The server packs the others
 * when they are first asked for: quickly, since a player waits.
 * @param {string[]} folders
 */
export async function packLarge(folders = ['dist/client', 'dist/res'].map(name => join(root, name))) {
  const names = folders.flatMap(folder =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map(name => join(folder, name)),
  )
  const there = new Set(names)
  for (const name of names) if (name.endsWith('.br') && !there.has(name.slice(0, -3))) rmSync(name)
  const waiting = names.filter(name => {
    if (!texts.test(name)) return false
    const { size, mtimeMs } = statSync(name)
    return size >= LARGE && !((statSync(`${name}.br`, { throwIfNoEntry: false })?.mtimeMs ?? 0) >= mtimeMs)
  })
  await Promise.all(
    waiting.map(async file => {
      const part = `${file}.${process.pid}`
      const packed = await promisify(brotliCompress)(await readFile(file))
      // nobody is handed half of it
      await writeFile(part, packed)
      await rename(part, `${file}.br`)
    }),
  )
}

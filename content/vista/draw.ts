// Paints the pictures of the login screens:
//   npx tsx content/vista/draw.ts [land|court|clouds|title ...]
//   OUT=/tmp/look npx tsx ...       writes them to another folder, as a preview
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright'
import { openStudio } from '../art/studio/openStudio'
import type * as vista from './page'

declare global {
  var vistaStudio: typeof vista
}

/** The pictures, with the quality of their files from 0 to 1. */
const shots = {
  /** The whole palace from far away. */
  land: { kind: 'land', quality: 0.55, view: { x: 0, y: -90, width: 4200, height: 2260, scale: 0.4 } },
  /** The court on which the characters stand when players choose one. */
  court: { kind: 'land', quality: 0.5, view: { x: 560, y: 385, width: 1780, height: 900, scale: 0.9 } },
  clouds: { kind: 'clouds', quality: 0.3, size: [512, 192] },
  title: { kind: 'title', quality: 0.7, size: [840, 420] },
} as const

/** Loads the brush font of the title. Its characters are spread over several files, so all of them are embedded. */
async function loadFont(page: Page): Promise<void> {
  const folder = join(import.meta.dirname, '../../node_modules/@fontsource/ma-shan-zheng')
  const css = readFileSync(join(folder, 'index.css'), 'utf8')
  const faces = css
    .replace(/font-family:[^;]+;/g, 'font-family: Brush;')
    .replace(/url\(\.\/([^)]+\.woff2)\)/g, (_, file: string) => {
      const bytes = readFileSync(join(folder, file)).toString('base64')
      return `url(data:font/woff2;base64,${bytes})`
    })
    .replace(/,\s*url\([^)]*\.woff\)\s*format\('woff'\)/g, '')
  await page.addStyleTag({ content: faces })
  // the characters that `title.ts` writes
  await page.evaluate(() => document.fonts.load('40px Brush', '玉境云上踏而来共赴长生'))
}

const out = process.env.OUT ?? join(import.meta.dirname, '../../src/platform/login/pictures')
const wanted = process.argv.slice(2)
const studio = await openStudio(join(import.meta.dirname, 'page.ts'), 'vistaStudio')
try {
  await loadFont(studio.page)
  mkdirSync(out, { recursive: true })
  for (const [name, shot] of Object.entries(shots)) {
    if (wanted.length && !wanted.includes(name)) continue
    const start = performance.now()
    const url = await studio.page.evaluate(picture => vistaStudio.shoot(picture), shot)
    const bytes = Buffer.from(url.slice(url.indexOf(',') + 1), 'base64')
    writeFileSync(join(out, `${name}.webp`), bytes)
    console.log(`${name}: ${Math.round(bytes.length / 1024)} kB, ${Math.round(performance.now() - start)} ms`)
  }
} finally {
  await studio.close()
}

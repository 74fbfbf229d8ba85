import { afterEach, expect, test, vi } from 'vitest'
import { bringFonts, leaveFonts } from './lostFonts'

const realFile = new URL('./fonts/brush-names.woff2', import.meta.url).href

/** Adds a font of a single character. */
function addFont(family: string, file: string): void {
  const sheet = document.head.appendChild(document.createElement('style'))
  sheet.textContent = `@font-face { font-family: "${family}"; src: url("${file}"); unicode-range: U+5415 }`
}
/** The number of fonts that draw the character. Rejects if the browser can't load one of them. */
const load = async (family: string) => (await document.fonts.load(`20px "${family}"`, '吕')).length

/** Lets the game's own requests succeed, but not those of the page. */
async function serveFonts(): Promise<void> {
  const bytes = await (await fetch(realFile)).arrayBuffer()
  vi.stubGlobal('fetch', async () => new Response(bytes))
}
afterEach(() => vi.unstubAllGlobals())

test('brings a font whose file failed to load', async () => {
  addFont('Lost', '/lost.woff2')
  await expect(load('Lost')).rejects.toThrow()
  await serveFonts()
  await bringFonts([new URL('/lost.woff2', location.href).href])
  expect(await load('Lost')).toBe(1)
})

test('in Safari, brings the small fonts that aren’t there yet, and lets nobody wait for others', async () => {
  addFont('There', realFile)
  addFont('Small', '/brush-small.woff2')
  addFont('Rare', '/rare.woff2')
  await load('There')
  await serveFonts()
  vi.stubGlobal('navigator', { vendor: 'Apple Computer, Inc.' })
  await leaveFonts()
  expect(await Promise.all(['There', 'Small', 'Rare'].map(load))).toEqual([1, 1, 0])
})

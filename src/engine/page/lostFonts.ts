// Brings fonts that the browser doesn't load any more: the game loads their files, and adds them to the page itself.
import { files } from '../files'
import { isOwnFile } from './ownFile'

/** A font as a style sheet describes it. */
interface Font {
  readonly rule: CSSFontFaceRule
  readonly family: string
  /** The characters for which it is used. */
  readonly range: string
  readonly address: string
}

/** The small fonts, which have the characters of the game. All others are for rare ones. */
const SMALL_FONT = /\/(body|brush)[^/]*\.woff2$/

function fontOf(rule: CSSFontFaceRule, sheet: string): Font {
  const read = (property: string) => rule.style.getPropertyValue(property)
  const [, file = ''] = /url\("?([^")]+)/.exec(read('src')) ?? []
  return {
    rule,
    family: read('font-family').replace(/["']/g, ''),
    range: read('unicode-range'),
    address: new URL(file, sheet).href,
  }
}

/** The fonts of all style sheets. Scripts may not read the sheets of other origins. */
const findFonts = (): Font[] =>
  [...document.styleSheets]
    .filter(({ href }) => !href || isOwnFile(href))
    .flatMap(({ href, cssRules }) =>
      [...cssRules]
        .filter(rule => rule instanceof CSSFontFaceRule)
        .map(rule => fontOf(rule, href ?? location.href)),
    )

/** Removes a font from its style sheet. Otherwise `document.fonts.load` would go on failing because of it. */
function remove({ rule }: Font): void {
  const sheet = rule.parentStyleSheet
  sheet?.deleteRule([...sheet.cssRules].indexOf(rule))
}

/** Loads fonts one after another, so that they leave the other lines to what the player sees. */
async function bring(fonts: readonly Font[]): Promise<void> {
  for (const { family, range, address } of fonts) {
    const reply = await files.fetch(address, { priority: 'low' }).catch(() => null)
    if (reply?.ok)
      document.fonts.add(new FontFace(family, await reply.arrayBuffer(), { unicodeRange: range }))
  }
}

/** Brings the fonts whose files failed to load. */
export async function bringFonts(lost: readonly string[]): Promise<void> {
  const fonts = findFonts().filter(({ address }) => lost.includes(address))
  fonts.forEach(remove)
  await bring(fonts)
}

/**
 * Called before `stop`. After it Safari loads no fonts, and `document.fonts.load` never ends for those that aren't there. So
 * these are removed, and the small ones brought. Rare characters are then shown in the device's own font.
 */
export async function leaveFonts(): Promise<void> {
  if (!globalThis.navigator?.vendor?.startsWith('Apple')) return
  // the list of fonts may still be on its way
  await (await import('./fonts')).slices
  const keyOf = (family: string, range: string) => (family + range).replace(/["'\s]/g, '').toLowerCase()
  const loaded = [...document.fonts]
    .filter(({ status }) => status === 'loaded')
    .map(({ family, unicodeRange }) => keyOf(family, unicodeRange))
  const fonts = findFonts().filter(({ family, range }) => !loaded.includes(keyOf(family, range)))
  fonts.forEach(remove)
  await bring(fonts.filter(({ address }) => SMALL_FONT.test(address)))
}

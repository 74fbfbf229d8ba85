import './fonts/first.css'

/**
 * The fonts for all characters, divided into slices. The long list of slices is loaded separately, so that it doesn't
 * delay the first screen.
 */
export const slices = import('./fonts/slices').catch(() => undefined)

/** The font of most texts. */
export const BODY_FONT = 'LXGW WenKai Screen'
/** The font of headlines. */
export const BRUSH_FONT = 'Ma Shan Zheng'
/** The font for digits and Latin letters. It has priority over the brush font, whose 4 looks like a 9. */
export const LATIN_FONT = 'Plain Latin'

/**
 * Resolves when the fonts can draw the given text. They are loaded in slices, so name the characters that must be there
 * from the start; by default these are the digits and the most frequent characters. Also name the fonts that draw them:
 * the others would load slices for nothing. A font that can't be loaded isn't waited for.
 */
export async function fontsReady(
  text = '0123456789 的一是不了人我在有',
  fonts: readonly string[] = [BODY_FONT, BRUSH_FONT, LATIN_FONT],
): Promise<void> {
  await (await slices)?.load(fonts, text)
}

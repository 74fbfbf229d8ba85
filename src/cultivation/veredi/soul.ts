import { LEVLE_FORMAT } from '../../config/enums'

/** A number in the letters of the picture font, where "s" is 十: 10 is "s", 13 "s3", 20 "2s" and 23 "2s3". */
function inTens(tier: number): string {
  const [tens, ones] = [Math.floor(tier / 10), tier % 10]
  if (!tens) return String(ones)
  return `${tens > 1 ? tens : ''}s${ones || ''}`
}

/**
 * The tier and the lit stars of a divine soul in a land, and both as text in the picture font. A soul with ten stars
 * shows all ten until the player has reached the next land; then it shows the next tier without stars. `lit` is 0 for
 * all ten, too: the page hides the row of stars meanwhile.
 */
export function soulAt(stars: number, land: number): { tier: number; lit: number; text: string } {
  const reachedTier = Math.ceil(stars / 10)
  const hasNextTier = stars % 10 === 0 && reachedTier < land
  const tier = Math.max(1, reachedTier + Number(hasNextTier))
  const layer = stars % 10 || (stars && !hasNextTier ? 10 : 0)
  return { tier, lit: stars % 10, text: `${inTens(tier)}${LEVLE_FORMAT.JIE}${layer}${LEVLE_FORMAT.XING}` }
}

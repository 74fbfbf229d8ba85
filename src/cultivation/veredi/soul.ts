import { LEVLE_FORMAT } from '../../config/enums'

/** Tens as they are written: 十, 十三, 二十, 二十三. */
function inTens(tier: number): string {
  const [tens, ones] = [Math.floor(tier / 10), tier % 10]
  return `${tens > 1 ? tens : ''}${tens ? 's' : ''}${ones || (tens ? '' : 0)}`
}

/**
 * How a soul with `stars` looks in a land: its tier, the lit stars, and both as digits and letters. Ten stars are
 * full until the next land has room for more.
 */
export function soulAt(stars: number, land: number): { tier: number; lit: number; text: string } {
  const full = Math.ceil(stars / 10)
  const moves = stars % 10 === 0 && full < land
  const tier = Math.max(1, full + Number(moves))
  const layer = stars % 10 || (stars && !moves ? 10 : 0)
  return { tier, lit: stars % 10, text: `${inTens(tier)}${LEVLE_FORMAT.JIE}${layer}${LEVLE_FORMAT.XING}` }
}

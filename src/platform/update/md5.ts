// MD5 as in RFC 1321, which the manifests of updates use. Browsers have no function for it.

/** By how many bits sums are rotated: four values for each of the four rounds. */
const SHIFTS = [7, 12, 17, 22, 5, 9, 14, 20, 4, 11, 16, 23, 6, 10, 15, 21]
/** The constant that each of the 64 steps adds. */
const SINES = Uint32Array.from({ length: 64 }, (_, i) => Math.abs(Math.sin(i + 1)) * 2 ** 32)

/** The mixing function of each of the four rounds, and the index of the word that it uses. */
function mixOf(round: number, i: number, [b, c, d]: [number, number, number]): [number, number] {
  if (round === 0) return [(b & c) | (~b & d), i]
  if (round === 1) return [(d & b) | (~d & c), 5 * i + 1]
  if (round === 2) return [b ^ c ^ d, 3 * i + 5]
  return [c ^ (b | ~d), 7 * i]
}

/** The MD5 digest of a file as 32 hexadecimal digits. It detects damaged files, but not forged ones. */
export function md5(bytes: Uint8Array): string {
  // blocks of 64 bytes, with room for the end mark and the length
  const blockCount = ((bytes.length + 8) >> 6) + 1
  const padded = new Uint8Array(blockCount * 64)
  padded.set(bytes)
  padded[bytes.length] = 0x80
  const view = new DataView(padded.buffer)
  // the number of bits, in two halves
  view.setUint32(padded.length - 8, bytes.length << 3, true)
  view.setUint32(padded.length - 4, Math.floor(bytes.length / 2 ** 29), true)

  const state = Uint32Array.of(0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476)
  const words = new Uint32Array(16)
  for (let block = 0; block < padded.length; block += 64) {
    for (let i = 0; i < 16; i++) words[i] = view.getUint32(block + i * 4, true)
    let [a, b, c, d] = state as unknown as [number, number, number, number]
    for (let i = 0; i < 64; i++) {
      const round = i >> 4
      const [mix, word] = mixOf(round, i, [b, c, d])
      const sum = (a + mix + (SINES[i] ?? 0) + (words[word & 15] ?? 0)) | 0
      const shift = SHIFTS[round * 4 + (i & 3)] ?? 0
      a = d
      d = c
      c = b
      b = (b + ((sum << shift) | (sum >>> (32 - shift)))) | 0
    }
    for (const [i, value] of [a, b, c, d].entries()) state[i] = (state[i] ?? 0) + value
  }
  return [...new Uint8Array(state.buffer)].map(byte => byte.toString(16).padStart(2, '0')).join('')
}

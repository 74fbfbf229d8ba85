// The echo of a room, a feedback delay network: first pillars scatter the sound, then eight echoes feed each other.
import { lowPass, RATE } from './wave'

/** Seconds that the sound takes from each pillar to the listener. */
const pillars = [0.0031, 0.0053, 0.0089, 0.0127, 0.0173]
/** The part of the sound that goes around a pillar once more. */
const SCATTER = 0.62
/** Seconds that each of the eight echoes takes from wall to wall. */
const echoes = [0.0386, 0.0482, 0.0534, 0.0568, 0.0693, 0.0802, 0.0888, 0.1036]

/** Turns one sound into many that follow closely (an all-pass filter). Without it the echo of a drum would rattle. */
function scatter(seconds: number): (sample: number) => number {
  const samples = new Float32Array(Math.round(seconds * RATE))
  let index = 0
  return x => {
    const delayed = samples[index] ?? 0
    const now = x - SCATTER * delayed
    samples[index] = now
    index = (index + 1) % samples.length
    return delayed + SCATTER * now
  }
}

/**
 * A filter that takes one sample and returns the echo on the left and on the right. The echo lasts `ring` seconds;
 * above the frequency `dark` the walls swallow it.
 */
export function hall(ring: number, dark = 3200): (sample: number) => [left: number, right: number] {
  const scattered = pillars.map(scatter)
  const lines = echoes.map(seconds => {
    const length = Math.round(seconds * RATE)
    return {
      samples: new Float32Array(length),
      index: 0,
      // what is left after one way, so that a thousandth is left after `ring` seconds
      keep: 10 ** ((-3 * length) / RATE / ring),
      wall: lowPass(dark),
    }
  })
  const back = new Float32Array(lines.length)
  return sample => {
    const scatteredSample = scattered.reduce((x, pillar) => pillar(x), sample)
    let sum = 0
    lines.forEach((line, i) => {
      const x = line.wall(line.samples[line.index] ?? 0) * line.keep
      back[i] = x
      sum += x
    })
    let left = 0
    let right = 0
    lines.forEach((line, i) => {
      const x = back[i] ?? 0
      // each echo goes on into all eight (a Householder matrix), so that they soon blend
      line.samples[line.index] = x - sum / 4 + scatteredSample
      line.index = (line.index + 1) % line.samples.length
      // every other echo is heard on the left, and half of each side inverted, so that the sides sound different
      if (i % 2) left += i % 4 === 1 ? x : -x
      else right += i % 4 === 0 ? x : -x
    })
    return [left / 2, right / 2]
  }
}

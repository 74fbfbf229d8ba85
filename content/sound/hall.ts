// The room around the players: pillars that scatter what comes, then eight echoes that feed each other.
import { lowPass, RATE } from './wave'

const pillars = [0.0031, 0.0053, 0.0089, 0.0127, 0.0173]
const SCATTER = 0.62
const lengths = [0.0386, 0.0482, 0.0534, 0.0568, 0.0693, 0.0802, 0.0888, 0.1036]

/** Makes one sound many that follow closely, all frequencies equally loud: else a drum would rattle in the hall. */
function scatter(seconds: number): (sample: number) => number {
  const samples = new Float32Array(Math.round(seconds * RATE))
  let at = 0
  return x => {
    const late = samples[at] ?? 0
    const now = x - SCATTER * late
    samples[at] = now
    at = (at + 1) % samples.length
    return late + SCATTER * now
  }
}

/** Takes what is played, gives what comes back from the left and from the right. `ring` is in seconds. */
export function hall(ring: number, dark = 3200): (sample: number) => [left: number, right: number] {
  const scattered = pillars.map(scatter)
  const lines = lengths.map(seconds => {
    const length = Math.round(seconds * RATE)
    return {
      samples: new Float32Array(length),
      at: 0,
      keep: 10 ** ((-3 * length) / RATE / ring),
      wall: lowPass(dark),
    }
  })
  const back = new Float32Array(lines.length)
  return sample => {
    const coming = scattered.reduce((x, pillar) => pillar(x), sample)
    let sum = 0
    lines.forEach((line, i) => {
      const x = line.wall(line.samples[line.at] ?? 0) * line.keep
      back[i] = x
      sum += x
    })
    let left = 0
    let right = 0
    lines.forEach((line, i) => {
      const x = back[i] ?? 0
      line.samples[line.at] = x - sum / 4 + coming
      line.at = (line.at + 1) % line.samples.length
      if (i % 2) left += i % 4 === 1 ? x : -x
      else right += i % 4 === 0 ? x : -x
    })
    return [left / 2, right / 2]
  }
}

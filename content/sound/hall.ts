// The room around the players, as eight echoes that feed each other.
import { lowPass, RATE } from './wave'

const lengths = [0.0297, 0.0371, 0.0411, 0.0437, 0.0533, 0.0617, 0.0683, 0.0797]

/** Takes what is played, gives what comes back from the left and from the right. `ring` is in seconds. */
export function hall(ring: number, dark = 3200): (sample: number) => [left: number, right: number] {
  const lines = lengths.map(seconds => {
    const length = Math.round(seconds * 1.3 * RATE)
    return {
      samples: new Float32Array(length),
      at: 0,
      keep: 10 ** ((-3 * length) / RATE / ring),
      wall: lowPass(dark),
    }
  })
  const back = new Float32Array(lines.length)
  return sample => {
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
      line.samples[line.at] = x - sum / 4 + sample
      line.at = (line.at + 1) % line.samples.length
      if (i % 2) left += i % 4 === 1 ? x : -x
      else right += i % 4 === 0 ? x : -x
    })
    return [left / 2, right / 2]
  }
}

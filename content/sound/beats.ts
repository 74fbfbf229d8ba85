// Drums, wood and bronze. Each sound is a handful of tones that die away on their own.
import { draw, highPass, lowPass, noise, RATE, rise, strike, through, type Wave } from './wave'

/** Tones by the ratio of their frequency to the lowest one, their loudness, and the seconds in which they die away. */
export type Tones = [ratio: number, loud: number, fall: number][]

/** The sound of a struck body, which consists of these tones. `attack` is the seconds until it is loudest. */
export function struck(hz: number, tones: Tones, seconds: number, attack = 0.002): Wave {
  return draw(seconds, t => {
    let sum = 0
    for (const [ratio, loud, fall] of tones)
      if (hz * ratio < 16_000) sum += loud * strike(t, attack, fall) * Math.sin(2 * Math.PI * hz * ratio * t)
    return sum * (1 - rise(t, seconds * 0.8, seconds))
  })
}

/**
 * A large drum. The stroke stretches its skin, so its pitch starts high and falls to `hz`. It dies away in `fall`
 * seconds; `stick` is how loud the knock of the stick is.
 */
export function drum(hz: number, { fall = 0.9, stick = 0.3, seed = 1 } = {}): Wave {
  const next = noise(seed)
  const soft = lowPass(1400)
  let phase = 0
  // 1.593 and 2.295 are the overtones of a round skin
  return draw(fall * 1.2, t => {
    phase += (2 * Math.PI * hz * (1 + 0.45 * Math.exp(-t * 28))) / RATE
    const skin =
      Math.sin(phase) * strike(t, 0.003, fall) +
      0.4 * Math.sin(phase * 1.593) * strike(t, 0.002, fall * 0.5) +
      0.22 * Math.sin(phase * 2.295) * strike(t, 0.002, fall * 0.3) +
      // the part that the small speaker of a phone can play
      0.2 * Math.sin(phase * 3.6) * strike(t, 0.001, fall * 0.22) +
      0.14 * Math.sin(phase * 5.3) * strike(t, 0.001, fall * 0.14)
    return (skin + stick * soft(next()) * strike(t, 0.001, 0.07)) * (1 - rise(t, fall, fall * 1.2))
  })
}

/** The wooden fish (木鱼), a hollow block. */
export const wood = (hz: number): Wave =>
  struck(
    hz,
    [
      [1, 1, 0.09],
      [1.53, 0.45, 0.06],
      [2.74, 0.25, 0.03],
    ],
    0.16,
    0.0008,
  )

/** A bronze bowl, or a big bell if the pitch is low. It rings for about `ring` seconds. */
export const chime = (hz: number, ring = 3): Wave =>
  struck(
    hz,
    [
      [1, 1, ring],
      [1.003, 0.5, ring * 0.9],
      [2.01, 0.35, ring * 0.55],
      [2.74, 0.3, ring * 0.45],
      [4.07, 0.16, ring * 0.25],
      [5.41, 0.12, ring * 0.16],
      [8.2, 0.05, ring * 0.07],
    ],
    ring * 0.9,
  )

/** Small cymbals, or a rattle if `fall`, the seconds in which they die away, is short. */
export const shaker = (fall: number, seed: number): Wave => {
  const next = noise(seed)
  return through(
    draw(fall * 1.1, t => next() * strike(t, 0.006, fall)),
    highPass(4500),
    lowPass(9000),
  )
}

/** The big gong, whose higher tones set in later. */
export function gong(hz: number, seconds: number): Wave {
  const ratios = [1, 1.47, 1.98, 2.31, 2.89, 3.42, 4.13, 4.77, 5.6, 6.35, 7.2, 8.41]
  return draw(seconds, t => {
    let sum = 0
    ratios.forEach((ratio, index) => {
      const onset = 0.004 + index * 0.035
      const loud = 0.9 / (1 + index * 0.45)
      sum +=
        loud *
        rise(t, 0, onset) *
        strike(t, 0, seconds / (1 + index * 0.12)) *
        // each tone starts at another angle, so that they don't begin with one loud peak
        Math.sin(2 * Math.PI * hz * ratio * t + index * index)
    })
    return sum * (1 - rise(t, seconds * 0.7, seconds))
  })
}

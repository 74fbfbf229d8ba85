import { hertz, RATE, rise, tone, type Wave } from './wave'

const bowed = tone([1, 0.42, 0.2, 0.09, 0.04])
/** How far each player is out of tune, in half tones. They must not be evenly apart, or the chord pulses. */
const players = [-0.085, -0.03, 0, 0.022, 0.061]

/** Many soft strings on one tone, which come and go slowly. */
export function strings(pitch: number, seconds: number, seed: number): Wave {
  const attack = Math.min(1.1, seconds * 0.45)
  const fade = 1.3
  const wave = new Float32Array(Math.ceil((seconds + fade) * RATE))
  players.forEach((away, player) => {
    const step = hertz(pitch + away) / RATE
    // the one in tune leads
    const loud = away ? 0.2 : 0.5
    let place = (seed * 0.37 + player * 0.29) % 1
    // each sways in his own time
    const pace = (2 * Math.PI * (4.3 + 1.3 * place)) / RATE
    for (let i = 0; i < wave.length; i++) {
      place = (place + step * (1 + 0.0035 * Math.sin(i * pace + player))) % 1
      wave[i] = (wave[i] ?? 0) + bowed(place) * loud
    }
  })
  return wave.map((x, i) => x * rise(i / RATE, 0, attack) * (1 - rise(i / RATE, seconds, seconds + fade)))
}

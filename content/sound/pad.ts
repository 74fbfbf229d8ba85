// Long soft chords of many bowed strings.
import { hertz, RATE, rise, tone, type Wave } from './wave'

const string = tone([1, 0.42, 0.2, 0.09, 0.04])
/** How far each musician is out of tune, in semitones. Even steps would make the chord pulse. */
const players = [-0.085, -0.03, 0, 0.022, 0.061]

/** Many bowed strings on one tone, which slowly grows louder and fades out again. */
export function bowedStrings(pitch: number, seconds: number, seed: number): Wave {
  const attack = Math.min(1.1, seconds * 0.45)
  const fade = 1.3
  const wave = new Float32Array(Math.ceil((seconds + fade) * RATE))
  players.forEach((detune, player) => {
    const step = hertz(pitch + detune) / RATE
    // the one in tune is the loudest
    const loud = detune ? 0.2 : 0.5
    // each musician starts at another phase, and has a vibrato of his own speed: 4.3 to 5.6 times a second
    let phase = (seed * 0.37 + player * 0.29) % 1
    const vibrato = (2 * Math.PI * (4.3 + 1.3 * phase)) / RATE
    for (let i = 0; i < wave.length; i++) {
      phase = (phase + step * (1 + 0.0035 * Math.sin(i * vibrato + player))) % 1
      wave[i] = (wave[i] ?? 0) + string(phase) * loud
    }
  })
  return wave.map((x, i) => x * rise(i / RATE, 0, attack) * (1 - rise(i / RATE, seconds, seconds + fade)))
}

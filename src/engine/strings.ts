// Generates a piece of zither music. It plays while no music could be loaded yet.

/** Samples per second. */
const RATE = 22_050
/** Seconds of half a beat. */
const STEP = 0.4
/** Seconds until a string is silent. */
const RING = 4
/** Seconds of silence at both ends. `Sound` leaves them out, as it does with the `OVERLAP` of music files. */
const OVERLAP = 0.25

/** The five open strings of each octave, in semitones above the octave's lowest string. */
const STRINGS = [0, 3, 5, 7, 10]
/** The frequency of the lowest string in hertz. */
const LOWEST = 110

/**
 * The notes: one character for each half beat. 0 to f are the strings from the lowest up, "." is a rest. The melody
 * resembles the music of the login screen, which replaces it.
 */
const melody = `
  5...456. 7.....67 8.9.8.76 5.....45 6...567. 8.....78 9...8767 6.......
  a...9ab. c...ba9. 8.9.a98. a....... b...abc. d...cba. 9...8789 a.......`
const accompaniment = `
  0.3.5... 2.5.7... 3.5.8... 0.3.5... 1.4.6... 0.3.5... 4.7.4... 1.4.6.4.
  0.3.5.3. 2.5.7.5. 1.4.6.4. 0.3.5.3. 1.4.6.4. 0.3.5.3. 4.7.4.7. 0.3.5...`

const notesOf = (text: string): string[] => [...text.replace(/\s/g, '')]
const hertz = (string: number): number =>
  LOWEST * 2 ** (Math.floor(string / STRINGS.length) + (STRINGS[string % STRINGS.length] ?? 0) / 12)

/**
 * The sound of a plucked string (by the Karplus-Strong algorithm), and the speed at which it has to be played to be in
 * tune.
 */
function pluck(context: BaseAudioContext, hz: number): [AudioBuffer, speed: number] {
  const buffer = context.createBuffer(1, RING * RATE, RATE)
  const wave = buffer.getChannelData(0)
  const period = Math.round(RATE / hz)
  // the nail pulls the string into a corner near its end: this is the first period of the wave
  const corner = Math.round(period * 0.14)
  for (let i = 0; i < period; i++) wave[i] = i < corner ? 1 : -corner / (period - corner)
  // with each period the wave gets weaker, high frequencies more than low ones
  // `keep` is the share that is left: after RING seconds a thousandth, and for strings above 160 hertz even sooner
  const keep = 10 ** (-3 / (hz * RING * Math.min((160 / hz) ** 0.4, 1)))
  /** The share of the neighbouring sample in each new one. */
  const blur = 0.3
  for (let i = period; i < wave.length; i++)
    wave[i] = keep * ((1 - blur) * (wave[i - period] ?? 0) + blur * (wave[i - period - 1] ?? 0))
  // the period is a whole number of samples, and the blur makes it longer, so the tone is slightly off
  return [buffer, (hz * (period + blur)) / RATE]
}

/** Adds the echo of a room. */
function makeEcho(context: BaseAudioContext): ConvolverNode {
  const convolver = context.createConvolver()
  const echo = context.createBuffer(2, 1.8 * RATE, RATE)
  for (const side of [0, 1]) {
    const wave = echo.getChannelData(side)
    for (let i = 0; i < wave.length; i++) wave[i] = (2 * Math.random() - 1) * 10 ** ((-3 * i) / wave.length)
  }
  convolver.buffer = echo
  return convolver
}

/** Generates the whole piece in the background. It ends in silence, so it can be repeated. */
export function renderStrings(): Promise<AudioBuffer> {
  const length = Math.ceil(notesOf(melody).length * STEP + RING) + 2 * OVERLAP
  const context = new OfflineAudioContext(2, length * RATE, RATE)
  const lowPass = context.createBiquadFilter()
  lowPass.frequency.value = 3200
  const echo = makeEcho(context)
  const echoGain = context.createGain()
  echoGain.gain.value = 0.35
  lowPass.connect(context.destination)
  lowPass.connect(echoGain).connect(echo).connect(context.destination)

  const strings = new Map<string, ReturnType<typeof pluck>>()
  const parts = [
    [melody, 0.48],
    [accompaniment, 0.25],
  ] as const
  for (const [notes, loudness] of parts) {
    const gain = context.createGain()
    gain.gain.value = loudness
    gain.connect(lowPass)
    for (const [index, note] of notesOf(notes).entries()) {
      if (note === '.') continue
      const sound = strings.get(note) ?? pluck(context, hertz(Number.parseInt(note, 16)))
      strings.set(note, sound)
      const [buffer, speed] = sound
      const source = context.createBufferSource()
      source.buffer = buffer
      source.playbackRate.value = speed
      source.connect(gain)
      // a player doesn't hit two strings at exactly the same time
      const delay = 0.015 * Math.random()
      source.start(OVERLAP + index * STEP + delay)
    }
  }
  return context.startRendering()
}

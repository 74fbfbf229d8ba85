import { expect, test } from 'vitest'
import { Sound } from '../src/engine/sound'

const files = import.meta.glob<string>(
  '../content/sound/files/{login,selectrole,city,field,woods,waste,cave,boss,arena,war}.mp3',
  { query: '?url', import: 'default' },
)

/** Plays a piece of music. Returns the loaded clip, and the seconds between which it is repeated. */
async function played(url: string): Promise<{ clip: AudioBuffer; from: number; to: number }> {
  const context = new AudioContext()
  // pretends that the sound card is open, which can take long on a busy machine
  context.resume = async () => {}
  Object.defineProperty(context, 'state', { value: 'running' })
  const page = Object.assign(new EventTarget(), { hidden: false })
  const started = new Promise<AudioBufferSourceNode>(resolve => {
    context.createBufferSource = () => {
      const source = new AudioBufferSourceNode(context)
      source.start = () => resolve(source)
      return source
    }
  })
  const sound = new Sound({ context: () => context, page: page as unknown as Document })
  sound.root = ''
  page.dispatchEvent(new Event('pointerdown'))
  sound.playMusic(url)
  const { buffer, loopStart, loopEnd } = await started
  void context.close()
  if (!buffer) throw new Error('nothing is played')
  return { clip: buffer, from: loopStart, to: loopEnd }
}

test.for(Object.keys(files))('%s is repeated without an audible gap', async path => {
  const { clip, from, to } = await played((await files[path]?.()) ?? '')
  const side = clip.getChannelData(0)
  const tenthOfSecondAt = (time: number) =>
    side.subarray(Math.round(time * clip.sampleRate), Math.round((time + 0.1) * clip.sampleRate))
  /** The energy of a sound. */
  const power = (wave: Float32Array) => wave.reduce((sum, x) => sum + x * x, 0)
  // the sound after the end of the loop must equal the sound after its start
  const start = tenthOfSecondAt(from)
  const beyond = tenthOfSecondAt(to)
  const difference = start.map((x, i) => x - (beyond[i] ?? 0))
  const MIN_SECONDS = 50
  expect(to - from).toBeGreaterThan(MIN_SECONDS)
  expect(power(start)).toBeGreaterThan(0)
  expect(power(difference) / power(start)).toBeLessThan(0.1)
})

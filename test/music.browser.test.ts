import { expect, test } from 'vitest'
import { Sound } from '../src/engine/sound'

const files = import.meta.glob<string>(
  '../content/sound/files/{login,selectrole,city,field,woods,waste,cave,boss,arena,war}.mp3',
  { query: '?url', import: 'default' },
)

/** Plays a piece and gives back what the sound card was told. */
async function played(url: string): Promise<{ clip: AudioBuffer; from: number; to: number }> {
  const context = new AudioContext()
  // a busy machine may take its time to open its sound card, which nobody needs here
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

test.for(Object.keys(files))('%s goes round without a seam', async path => {
  const { clip, from, to } = await played((await files[path]?.()) ?? '')
  const side = clip.getChannelData(0)
  const cut = (at: number) =>
    side.subarray(Math.round(at * clip.sampleRate), Math.round((at + 0.1) * clip.sampleRate))
  const power = (wave: Float32Array) => wave.reduce((sum, x) => sum + x * x, 0)
  // what would follow the end is what follows the start
  const start = cut(from)
  const beyond = cut(to)
  const gap = start.map((x, i) => x - (beyond[i] ?? 0))
  expect(to - from).toBeGreaterThan(50)
  expect(power(start)).toBeGreaterThan(0)
  expect(power(gap) / power(start)).toBeLessThan(0.1)
})

import { expect, onTestFinished, test, vi } from 'vitest'
import { Sound } from './sound'
import { memoryStorage } from './storage'

/** A page and a sound card that write down what is heard. */
function room(files: string[], storage = memoryStorage(), kept: string[] = []) {
  const heard: string[] = []
  const lines: string[] = []
  const asked: string[] = []
  const gains: { gain: { value: number }; connect(): void }[] = []
  const panned: { value: number }[] = []
  const page = Object.assign(new EventTarget(), { hidden: false })
  const network = { isDown: false }
  const context = {
    state: 'suspended',
    currentTime: 0,
    destination: {},
    onstatechange: () => {},
    turn(state: string) {
      context.state = state
      context.onstatechange()
    },
    resume: async () => context.turn('running'),
    suspend: async () => context.turn('suspended'),
    createGain() {
      const node = { gain: { value: 1, setTargetAtTime() {} }, connect() {} }
      gains.push(node)
      return node
    },
    createDynamicsCompressor() {
      const names = ['threshold', 'knee', 'ratio', 'attack', 'release']
      return Object.assign(Object.fromEntries(names.map(name => [name, { value: 0 }])), { connect() {} })
    },
    createStereoPanner: () => {
      const node = { pan: { value: 0 }, connect() {} }
      panned.push(node.pan)
      return node
    },
    createBufferSource() {
      const source = {
        buffer: '',
        loop: false,
        playbackRate: { value: 1 },
        connect() {},
        start: () => heard.push(`${source.buffer}${source.loop ? ' on and on' : ''}`),
        stop: () => heard.push(`${source.buffer} ends`),
      }
      return source
    },
    decodeAudioData: async (bytes: string) => bytes,
  }
  const sound = new Sound({
    fetch: async (url, init) => {
      asked.push(init?.cache ? `${url} ${init.cache}` : url)
      if (init?.cache) return { ok: kept.includes(url), arrayBuffer: async () => url as never }
      if (network.isDown) throw new TypeError('Failed to fetch')
      return { ok: files.includes(url), arrayBuffer: async () => url as never }
    },
    context: () => context as unknown as AudioContext,
    page: page as unknown as Document,
    storage,
    strings: async () => 'strings' as never,
    log: line => lines.push(line),
  })
  sound.root = ''
  const happens = async (event?: string) => {
    if (event) page.dispatchEvent(new Event(event))
    await new Promise(setImmediate)
  }
  return { sound, heard, asked, lines, gains, panned, page, network, context, happens }
}

test('music waits for the first touch, effects from before it are gone', async () => {
  const { sound, heard, happens } = room(['login.mp3', 'click.mp3'])
  sound.playMusic('login')
  sound.play('click')
  await happens()
  expect(heard).toEqual([])
  await happens('pointerdown')
  sound.play('click.mp3')
  await happens()
  expect(heard).toEqual(['login.mp3 on and on', 'click.mp3'])
})

test('one piece of music at a time, off while it is switched off', async () => {
  const { sound, heard, happens } = room(['a.mp3', 'b.mp3'])
  await happens('keydown')
  sound.playMusic('a')
  sound.playMusic('b')
  await happens()
  expect(heard.splice(0)).toEqual(['b.mp3 on and on'])
  sound.musicOn = false
  sound.playMusic('a')
  await happens()
  sound.musicOn = true
  await happens()
  sound.stop()
  sound.playMusic('a')
  await happens()
  expect(heard.splice(0)).toEqual(['b.mp3 ends', 'a.mp3 on and on'])
  sound.stop()
  await happens()
  expect(heard).toEqual(['a.mp3 ends'])
})

test('the music goes on until the next piece is there, or is wanted again before that', async () => {
  const { sound, heard, happens } = room(['a.mp3', 'b.mp3'])
  await happens('keydown')
  sound.playMusic('a')
  await happens()
  sound.playMusic('b')
  await Promise.resolve()
  sound.playMusic('a')
  await happens()
  expect(heard).toEqual(['a.mp3 on and on'])
  sound.playMusic('b')
  await happens()
  expect(heard).toEqual(['a.mp3 on and on', 'a.mp3 ends', 'b.mp3 on and on'])
})

test('what many do at once is heard once', async () => {
  const { sound, heard, context, happens } = room(['die.mp3'])
  await happens('pointerdown')
  for (const time of [1, 1, 1.01, 1.2]) {
    context.currentTime = time
    sound.play('die')
  }
  await happens()
  expect(heard).toEqual(['die.mp3', 'die.mp3'])
})

test('volumes and switches change what sounds already', async () => {
  const { sound, gains, happens } = room([])
  sound.musicVolume = 100
  await happens('pointerup')
  sound.effectVolume = 250
  expect(gains.map(g => g.gain.value)).toEqual([1, 2.5])
  sound.musicVolume = 0
  sound.effectsOn = false
  expect(gains.map(g => g.gain.value)).toEqual([0, 0])
})

test('what happens beside the player comes from there, and softer', async () => {
  const { sound, heard, gains, panned, happens } = room(['whoosh.mp3'])
  await happens('pointerdown')
  sound.play('whoosh', { side: -0.5, loud: 0.2 })
  await happens()
  expect([heard, gains.at(-1)?.gain.value, panned]).toEqual([['whoosh.mp3'], 0.2, [{ value: -0.5 }]])
})

test('a device that was silenced stays silent when the game is opened again', async () => {
  const storage = memoryStorage()
  const before = room([], storage).sound
  before.musicOn = false
  before.effectVolume = 20
  const { sound, heard, happens } = room(['login.mp3'], storage)
  await happens('pointerdown')
  sound.playMusic('login')
  await happens()
  expect([heard, sound.musicOn, sound.effectsOn, sound.effectVolume]).toEqual([[], false, true, 20])
  storage.set('sound', 'half a wo')
  expect(room([], storage).sound.musicOn).toBe(true)
})

test('nothing is heard in the background, and a missing file is one line', async () => {
  const { sound, heard, lines, page, context, happens } = room(['a.mp3'])
  await happens('pointerdown')
  page.hidden = true
  await happens('visibilitychange')
  sound.play('a')
  await happens()
  expect([context.state, heard]).toEqual(['suspended', []])
  page.hidden = false
  await happens('visibilitychange')
  sound.play('b')
  sound.play('b')
  await happens()
  sound.play('b')
  await happens()
  expect([context.state, heard, lines]).toEqual(['running', [], ['no sound b.mp3: not found']])
})

test('a page in the background gathers no music, and plays the latest piece when it is back', async () => {
  const { sound, heard, page, happens } = room(['a.mp3', 'b.mp3', 'c.mp3'])
  await happens('pointerdown')
  sound.playMusic('a')
  await happens()
  page.hidden = true
  await happens('visibilitychange')
  for (const name of ['b', 'c', 'b', 'c']) {
    sound.playMusic(name)
    await happens()
  }
  expect(heard.splice(0)).toEqual(['a.mp3 on and on'])
  page.hidden = false
  await happens('visibilitychange')
  expect(heard).toEqual(['a.mp3 ends', 'c.mp3 on and on'])
})

test('music that is switched off while the next piece is on its way ends at once', async () => {
  const { sound, heard, happens } = room(['a.mp3', 'b.mp3'])
  await happens('pointerdown')
  sound.playMusic('a')
  await happens()
  sound.usesOnlyCache = true
  sound.playMusic('b')
  await Promise.resolve()
  sound.musicOn = false
  await happens()
  expect(heard).toEqual(['a.mp3 on and on', 'a.mp3 ends'])
})

test('what the network kept away is asked for again', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const { sound, heard, network, context, happens } = room(['a.mp3', 'city.mp3'])
  await happens('pointerdown')
  network.isDown = true
  sound.play('a')
  sound.playMusic('city')
  await happens()
  network.isDown = false
  context.currentTime = 9
  sound.play('a')
  vi.advanceTimersByTime(20_000)
  await happens()
  expect(heard).toEqual(['a.mp3', 'city.mp3 on and on'])
  expect(vi.getTimerCount()).toBe(0)
})

test('sound that a phone call has taken comes back with the next touch, without what was missed', async () => {
  const { sound, heard, context, happens } = room(['hit.mp3'])
  await happens('pointerdown')
  sound.play('hit')
  await happens()
  context.turn('interrupted')
  context.currentTime = 0.5
  sound.play('hit')
  await happens()
  await happens('pointerdown')
  expect([context.state, heard]).toEqual(['running', ['hit.mp3']])
  context.currentTime = 1
  sound.play('hit')
  await happens()
  expect(heard).toEqual(['hit.mp3', 'hit.mp3'])
})

test('while the line is needed for something else, strings play in place of music that the browser has not kept', async () => {
  const { sound, heard, happens, asked } = room(['town.mp3', 'land.mp3'])
  sound.usesOnlyCache = true
  await happens('pointerdown')
  sound.playMusic('town')
  await happens()
  sound.playMusic('land')
  await happens()
  expect(heard).toEqual(['strings on and on'])
  sound.usesOnlyCache = false
  await happens()
  expect(heard).toEqual(['strings on and on', 'strings ends', 'land.mp3 on and on'])
  expect(asked).toEqual(['land.mp3'])
})

test('music that came on an earlier visit plays at once, as long as the browser has kept it', async () => {
  const storage = memoryStorage()
  const visit = async (isSparing: boolean, kept: string[] = []) => {
    const { sound, heard, happens, asked } = room(['town.mp3'], storage, kept)
    sound.usesOnlyCache = isSparing
    await happens('pointerdown')
    sound.playMusic('town')
    await happens()
    return [heard, asked]
  }
  expect(await visit(false)).toEqual([['town.mp3 on and on'], ['town.mp3']])
  expect(await visit(true, ['town.mp3'])).toEqual([
    ['town.mp3 on and on'],
    ['town.mp3 only-if-cached', 'town.mp3'],
  ])
  expect(await visit(true)).toEqual([['strings on and on'], ['town.mp3 only-if-cached']])
  expect(await visit(true)).toEqual([['strings on and on'], []])
})

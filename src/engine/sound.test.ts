import { expect, onTestFinished, test, vi } from 'vitest'
import { Sound } from './sound'
import { memoryStorage } from './storage'

/** Makes a `Sound` with a fake page and sound card that record what is played. */
function makeSound(files: string[], storage = memoryStorage(), kept: string[] = []) {
  const played: string[] = []
  const lines: string[] = []
  const requested: string[] = []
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
        start: () => played.push(`${source.buffer}${source.loop ? ' in a loop' : ''}`),
        stop: () => played.push(`${source.buffer} ends`),
      }
      return source
    },
    decodeAudioData: async (bytes: string) => bytes,
  }
  const sound = new Sound({
    fetch: async (url, init) => {
      requested.push(init?.cache ? `${url} ${init.cache}` : url)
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
  return { sound, played, requested, lines, gains, panned, page, network, context, happens }
}

test('plays music after the first touch, but no earlier effects', async () => {
  const { sound, played, happens } = makeSound(['login.mp3', 'click.mp3'])
  sound.playMusic('login')
  sound.play('click')
  await happens()
  expect(played).toEqual([])
  await happens('pointerdown')
  sound.play('click.mp3')
  await happens()
  expect(played).toEqual(['login.mp3 in a loop', 'click.mp3'])
})

test('plays one piece of music at a time, and none while music is off', async () => {
  const { sound, played, happens } = makeSound(['a.mp3', 'b.mp3'])
  await happens('keydown')
  sound.playMusic('a')
  sound.playMusic('b')
  await happens()
  expect(played.splice(0)).toEqual(['b.mp3 in a loop'])
  sound.musicOn = false
  sound.playMusic('a')
  await happens()
  sound.musicOn = true
  await happens()
  sound.stop()
  sound.playMusic('a')
  await happens()
  expect(played.splice(0)).toEqual(['b.mp3 ends', 'a.mp3 in a loop'])
  sound.stop()
  await happens()
  expect(played).toEqual(['a.mp3 ends'])
})

test('continues the music until the next piece is loaded or the same piece is requested again', async () => {
  const { sound, played, happens } = makeSound(['a.mp3', 'b.mp3'])
  await happens('keydown')
  sound.playMusic('a')
  await happens()
  sound.playMusic('b')
  await Promise.resolve()
  sound.playMusic('a')
  await happens()
  expect(played).toEqual(['a.mp3 in a loop'])
  sound.playMusic('b')
  await happens()
  expect(played).toEqual(['a.mp3 in a loop', 'a.mp3 ends', 'b.mp3 in a loop'])
})

test('plays simultaneous effects only once', async () => {
  const { sound, played, context, happens } = makeSound(['die.mp3'])
  await happens('pointerdown')
  for (const time of [1, 1, 1.01, 1.2]) {
    context.currentTime = time
    sound.play('die')
  }
  await happens()
  expect(played).toEqual(['die.mp3', 'die.mp3'])
})

test('applies new volumes and switches immediately', async () => {
  const { sound, gains, happens } = makeSound([])
  sound.musicVolume = 100
  await happens('pointerup')
  sound.effectVolume = 250
  expect(gains.map(g => g.gain.value)).toEqual([1, 2.5])
  sound.musicVolume = 0
  sound.effectsOn = false
  expect(gains.map(g => g.gain.value)).toEqual([0, 0])
})

test('plays sounds of others from their side, and more quietly', async () => {
  const { sound, played, gains, panned, happens } = makeSound(['whoosh.mp3'])
  await happens('pointerdown')
  sound.play('whoosh', { side: -0.5, loud: 0.2 })
  await happens()
  expect(played).toEqual(['whoosh.mp3'])
  expect(gains.at(-1)?.gain.value).toBe(0.2)
  expect(panned).toEqual([{ value: -0.5 }])
})

test('remembers on a device that sound was turned off', async () => {
  const storage = memoryStorage()
  const before = makeSound([], storage).sound
  before.musicOn = false
  before.effectVolume = 20
  const { sound, played, happens } = makeSound(['login.mp3'], storage)
  await happens('pointerdown')
  sound.playMusic('login')
  await happens()
  expect(played).toEqual([])
  expect(sound.musicOn).toBe(false)
  expect(sound.effectsOn).toBe(true)
  expect(sound.effectVolume).toBe(20)
  storage.set('sound', 'half a wo')
  expect(makeSound([], storage).sound.musicOn).toBe(true)
})

test('plays nothing in the background, and logs a missing file once', async () => {
  const { sound, played, lines, page, context, happens } = makeSound(['a.mp3'])
  await happens('pointerdown')
  page.hidden = true
  await happens('visibilitychange')
  sound.play('a')
  await happens()
  expect(context.state).toBe('suspended')
  expect(played).toEqual([])
  page.hidden = false
  await happens('visibilitychange')
  sound.play('b')
  sound.play('b')
  await happens()
  sound.play('b')
  await happens()
  expect(context.state).toBe('running')
  expect(played).toEqual([])
  expect(lines).toEqual(['no sound b.mp3: not found'])
})

test('plays only the latest piece when the page returns from the background', async () => {
  const { sound, played, page, happens } = makeSound(['a.mp3', 'b.mp3', 'c.mp3'])
  await happens('pointerdown')
  sound.playMusic('a')
  await happens()
  page.hidden = true
  await happens('visibilitychange')
  for (const name of ['b', 'c', 'b', 'c']) {
    sound.playMusic(name)
    await happens()
  }
  expect(played.splice(0)).toEqual(['a.mp3 in a loop'])
  page.hidden = false
  await happens('visibilitychange')
  expect(played).toEqual(['a.mp3 ends', 'c.mp3 in a loop'])
})

test('ends the music immediately if it is turned off while the next piece is loading', async () => {
  const { sound, played, happens } = makeSound(['a.mp3', 'b.mp3'])
  await happens('pointerdown')
  sound.playMusic('a')
  await happens()
  sound.usesOnlyCache = true
  sound.playMusic('b')
  await Promise.resolve()
  sound.musicOn = false
  await happens()
  expect(played).toEqual(['a.mp3 in a loop', 'a.mp3 ends'])
})

test('loads music again after a network error', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const { sound, played, network, context, happens } = makeSound(['a.mp3', 'city.mp3'])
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
  expect(played).toEqual(['a.mp3', 'city.mp3 in a loop'])
  expect(vi.getTimerCount()).toBe(0)
})

test('continues after a phone call with the next touch, without missed effects', async () => {
  const { sound, played, context, happens } = makeSound(['hit.mp3'])
  await happens('pointerdown')
  sound.play('hit')
  await happens()
  context.turn('interrupted')
  context.currentTime = 0.5
  sound.play('hit')
  await happens()
  await happens('pointerdown')
  expect(context.state).toBe('running')
  expect(played).toEqual(['hit.mp3'])
  context.currentTime = 1
  sound.play('hit')
  await happens()
  expect(played).toEqual(['hit.mp3', 'hit.mp3'])
})

test('plays generated music while other files need the connection, unless the music is cached', async () => {
  const { sound, played, happens, requested } = makeSound(['town.mp3', 'land.mp3'])
  sound.usesOnlyCache = true
  await happens('pointerdown')
  sound.playMusic('town')
  await happens()
  sound.playMusic('land')
  await happens()
  expect(played).toEqual(['strings in a loop'])
  sound.usesOnlyCache = false
  await happens()
  expect(played).toEqual(['strings in a loop', 'strings ends', 'land.mp3 in a loop'])
  expect(requested).toEqual(['land.mp3'])
})

test("plays music of an earlier visit while it is in the browser's cache", async () => {
  const storage = memoryStorage()
  const visit = async (usesOnlyCache: boolean, kept: string[] = []) => {
    const { sound, played, happens, requested } = makeSound(['town.mp3'], storage, kept)
    sound.usesOnlyCache = usesOnlyCache
    await happens('pointerdown')
    sound.playMusic('town')
    await happens()
    return [played, requested]
  }
  expect(await visit(false)).toEqual([['town.mp3 in a loop'], ['town.mp3']])
  expect(await visit(true, ['town.mp3'])).toEqual([
    ['town.mp3 in a loop'],
    ['town.mp3 only-if-cached', 'town.mp3'],
  ])
  expect(await visit(true)).toEqual([['strings in a loop'], ['town.mp3 only-if-cached']])
  expect(await visit(true)).toEqual([['strings in a loop'], []])
})

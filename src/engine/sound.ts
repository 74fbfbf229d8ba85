import { type Storage, storage } from './storage'
import { playStrings } from './strings'

/** What sounding takes from outside; tests hand in their own. */
interface Outside {
  fetch(url: string, init?: RequestInit): Promise<Pick<Response, 'ok' | 'arrayBuffer'>>
  /** Some browsers are told to have none. */
  context(): AudioContext | null
  /** Tells about touches and about the page going to the background and back. */
  page: Pick<Document, 'addEventListener' | 'removeEventListener' | 'hidden'> | null
  storage: Storage
  /** Music that needs no file. */
  strings(): Promise<AudioBuffer>
  log(line: string): void
}

const outside: Outside = {
  // on a slow line all else goes first
  fetch: (url, init) => fetch(url, { priority: 'low', ...init }),
  context: () => (typeof AudioContext === 'undefined' ? null : new AudioContext()),
  page: typeof document === 'undefined' ? null : document,
  storage,
  strings: playStrings,
  log: line => console.warn(line),
}

/** Browsers let a page sound only from one of these on. */
const touches = ['pointerdown', 'pointerup', 'keydown'] as const

/**
 * A piece of music lasts whole seconds. Its file has this much more on either side, which sounds as the piece does at
 * its other end: so the music goes round without a seam, whatever silence its encoding has put around it.
 */
const AROUND = 0.25
/** Seconds in which music fades away. */
const FADE = 1.2
/** Milliseconds after which music that the network kept away is asked for again. */
const AGAIN = 20_000
/** Ms after the line is free for music until what could not be heard before comes for the next time. */
const NEXT_TIME = 60_000
/** Seconds within which the same effect again is not heard apart, only louder. */
const TOGETHER = 0.05
/** The least seconds between two sounds beside the player: a crowd would drown his own fight. */
const BESIDE = 0.12

/** Effects are recorded softer than music, and have to be heard above it. */
const EFFECTS = 2.5
/** Many sounds at once stay below what a speaker can do; from this many decibels on they are held back. */
const LIMIT = { threshold: -6, knee: 0, ratio: 20, attack: 0.002, release: 0.12 }

/** Where the device keeps what its players chose last, which holds until the next one is known. */
const KEPT = 'sound'
/** Where it keeps the names of the music that has come, which the browser may have kept. */
const CAME = 'music'
interface Choice {
  music: number
  effects: number
  musicOn: boolean
  effectsOn: boolean
}

/** Where an effect comes from. */
export interface Place {
  /** From -1, left, to 1, right. */
  side?: number
  /** From 0 to 1. */
  loud?: number
}

interface Playing {
  name: string
  /** The page's own strings play until the piece may come over the line. */
  isStandIn: boolean
  source: AudioBufferSourceNode | null
  gain: GainNode | null
}

/** One piece of music and any number of effects, each a file below `root` asked for by its name. */
export class Sound {
  /** The address before a sound's name. */
  root = '/res/sound/'
  readonly #outside: Outside
  readonly #clips = new Map<string, Promise<AudioBuffer | null>>()
  /** There from the first touch on. */
  #context: AudioContext | null = null
  #musicGain: GainNode | null = null
  #effectGain: GainNode | null = null
  #musicName = ''
  #playing: Playing | null = null
  /** The piece before that one, which goes on until it is there. */
  #last: Playing | null = null
  readonly #effects = new Set<AudioBufferSourceNode>()
  /** When each effect was last asked for. */
  readonly #heard = new Map<string, number>()
  readonly #choice: Choice

  #isSparing = false
  #strings: Promise<AudioBuffer | null> | null = null
  readonly #missed = new Set<string>()

  constructor(given: Partial<Outside> = {}) {
    this.#outside = { ...outside, ...given }
    const { page } = this.#outside
    this.#choice = { music: 50, effects: 50, musicOn: true, effectsOn: true, ...this.#kept() }
    this.#awaitTouch()
    page?.addEventListener('visibilitychange', () => {
      if (page.hidden) void this.#context?.suspend()
      else void this.#context?.resume()
    })
  }

  #kept(): Partial<Choice> | null {
    try {
      return JSON.parse(this.#outside.storage.get(KEPT) ?? 'null')
    } catch {
      return null
    }
  }
  get #came(): Set<string> {
    return new Set(this.#outside.storage.get(CAME)?.match(/\S+/g))
  }
  #remember(name: string, hasCome = true): void {
    const names = this.#came
    if (names.has(name) === hasCome) return
    if (hasCome) names.add(name)
    else names.delete(name)
    this.#outside.storage.set(CAME, [...names].join(' '))
  }
  #choose(choice: Partial<Choice>): void {
    Object.assign(this.#choice, choice)
    this.#outside.storage.set(KEPT, JSON.stringify(this.#choice))
    this.#tune()
  }

  #awaitTouch(): void {
    for (const touch of touches) this.#outside.page?.addEventListener(touch, this.#wake, true)
  }

  #wake = (): void => {
    if (!this.#context) {
      const context = this.#outside.context()
      if (!context) return
      this.#context = context
      // a phone call silences the page, and some phones give the sound back only at a touch
      context.onstatechange = () => (context.state === 'running' ? this.#tune() : this.#awaitTouch())
      this.#musicGain = context.createGain()
      this.#effectGain = context.createGain()
      const limiter = context.createDynamicsCompressor()
      for (const [name, value] of Object.entries(LIMIT)) limiter[name as keyof typeof LIMIT].value = value
      limiter.connect(context.destination)
      this.#musicGain.connect(limiter)
      this.#effectGain.connect(limiter)
    }
    const context = this.#context
    void context.resume().then(() => {
      if (context.state !== 'running') return
      for (const touch of touches) this.#outside.page?.removeEventListener(touch, this.#wake, true)
    })
  }

  /** The line is needed for something else: of the music only what the browser has kept comes, else strings play. */
  get isSparing(): boolean {
    return this.#isSparing
  }
  set isSparing(on: boolean) {
    if (on === this.#isSparing) return
    this.#isSparing = on
    if (on) return
    this.#strings = null
    if (this.#playing?.isStandIn) {
      this.#last = this.#playing.source ? this.#playing : null
      this.#playing = null
    }
    this.#tune()
    const missed = [...this.#missed].filter(name => name !== this.#musicName)
    this.#missed.clear()
    if (!missed.length) return
    setTimeout(() => {
      for (const name of missed) void this.#fetchAhead(name)
    }, NEXT_TIME)
  }

  /** Plays a piece until another is asked for; before the first touch it waits. */
  playMusic(name: string): void {
    this.#musicName = name
    // a scene ends its music and the next one asks for the same: then it just goes on
    queueMicrotask(() => this.#tune())
  }

  stopMusic(): void {
    this.playMusic('')
  }

  play(name: string, { side = 0, loud = 1 }: Place = {}): void {
    if (!name || !this.effectsOn || !this.#context || this.#outside.page?.hidden) return
    const asked = this.#context.currentTime
    const [kind, apart] = loud < 1 ? ['beside', BESIDE] : [name, TOGETHER]
    if (asked - (this.#heard.get(kind) ?? -1) < apart) return
    this.#heard.set(kind, asked)
    void this.#clip(name).then(clip => {
      const { context, gain } = { context: this.#context, gain: this.#effectGain }
      if (!clip || !gain || !this.effectsOn || context?.state !== 'running') return
      // a step that is heard a second late only confuses
      if (context.currentTime - asked > 1) return
      const source = context.createBufferSource()
      source.buffer = clip
      // no two steps sound alike
      source.playbackRate.value = 0.96 + 0.08 * Math.random()
      source.connect(loud === 1 && !side ? gain : this.#at(context, gain, side, loud))
      source.start()
      this.#effects.add(source)
      source.onended = () => this.#effects.delete(source)
    })
  }

  #at(context: AudioContext, to: AudioNode, side: number, loud: number): AudioNode {
    const volume = context.createGain()
    volume.gain.value = loud
    const panner = context.createStereoPanner()
    panner.pan.value = side
    volume.connect(panner)
    panner.connect(to)
    return volume
  }

  stop(): void {
    this.stopMusic()
    for (const source of this.#effects) source.stop()
    this.#effects.clear()
  }

  /** 0 to 100. */
  get musicVolume(): number {
    return this.#choice.music
  }
  set musicVolume(volume: number) {
    this.#choose({ music: within(volume) })
  }
  get effectVolume(): number {
    return this.#choice.effects
  }
  set effectVolume(volume: number) {
    this.#choose({ effects: within(volume) })
  }
  get musicOn(): boolean {
    return this.#choice.musicOn
  }
  set musicOn(musicOn: boolean) {
    this.#choose({ musicOn })
  }
  get effectsOn(): boolean {
    return this.#choice.effectsOn
  }
  set effectsOn(effectsOn: boolean) {
    this.#choose({ effectsOn })
  }

  /** Brings what is heard in line with what is wanted. */
  #tune(): void {
    if (!this.#context || !this.#musicGain || !this.#effectGain) return
    // ears hear a tenth of the power as half as loud
    this.#musicGain.gain.value = (this.musicVolume / 100) ** 2
    this.#effectGain.gain.value = this.effectsOn ? EFFECTS * (this.effectVolume / 100) ** 2 : 0
    // what begins or ends in silence would be kept until there is sound again, and all of it heard then
    if (this.#context.state !== 'running') return
    const wanted = this.musicOn ? this.#musicName : ''
    if (wanted !== (this.#playing?.name ?? '')) {
      if (this.#playing?.source) this.#last = this.#playing
      this.#playing = null
    }
    if (!wanted) this.#endLast()
    else if (this.#playing) return
    else if (this.#last?.name === wanted && !this.#last.isStandIn) {
      this.#playing = this.#last
      this.#last = null
    } else void this.#begin(wanted)
  }
  #endLast(): void {
    if (this.#last) this.#fade(this.#last)
    this.#last = null
  }

  async #begin(name: string): Promise<void> {
    const isStandIn = this.#isSparing && !(await this.#isKept(name)) && this.#isSparing
    if (isStandIn) this.#missed.add(name)
    if (this.#musicName !== name || !this.musicOn || this.#playing) return
    if (isStandIn && this.#last?.isStandIn) {
      this.#playing = { ...this.#last, name }
      this.#last = null
      return
    }
    const playing: Playing = { name, isStandIn, source: null, gain: null }
    this.#playing = playing
    const clip = await (isStandIn ? this.#playStrings() : this.#clip(name))
    // music is long and played once in a while: it is not kept
    if (clip) this.#clips.delete(name)
    if (clip && !isStandIn) this.#remember(name)
    if (this.#playing !== playing || !this.#context || !this.#musicGain) return
    this.#endLast()
    if (!clip) {
      this.#playing = null
      // a file that isn't there stays remembered as such
      if (!this.#clips.has(name)) setTimeout(() => this.#tune(), AGAIN)
      return
    }
    const source = this.#context.createBufferSource()
    source.buffer = clip
    source.loop = true
    source.loopStart = AROUND
    source.loopEnd = AROUND + Math.round(clip.duration - 2 * AROUND)
    playing.gain = this.#context.createGain()
    playing.gain.connect(this.#musicGain)
    source.connect(playing.gain)
    source.start(0, AROUND)
    playing.source = source
  }

  /** One scene follows the other: they are played once for all. */
  #playStrings(): Promise<AudioBuffer | null> {
    return (this.#strings ??= this.#outside.strings().catch(() => null))
  }

  #fade({ source, gain }: Playing): void {
    if (!source || !gain || !this.#context) return
    const now = this.#context.currentTime
    gain.gain.setTargetAtTime(0, now, FADE / 5)
    source.stop(now + FADE)
    source.onended = () => gain.disconnect()
  }

  /** Browsers complain aloud when they are asked for what they have not kept, so only what has come is asked for. */
  async #isKept(name: string): Promise<boolean> {
    if (!this.#came.has(name)) return false
    const kept = { cache: 'only-if-cached', mode: 'same-origin' } as const
    const isKept = await this.#outside.fetch(this.#address(name), kept).then(
      ({ ok }) => ok,
      () => false,
    )
    this.#remember(name, isKept)
    return isKept
  }
  /** For the next visit. */
  async #fetchAhead(name: string): Promise<void> {
    try {
      const reply = await this.#outside.fetch(this.#address(name))
      await reply.arrayBuffer()
      if (reply.ok) this.#remember(name)
    } catch {
      // then it comes when it is played
    }
  }
  #address(name: string): string {
    return `${this.root}${name.endsWith('.mp3') ? name : `${name}.mp3`}`
  }

  #clip(name: string): Promise<AudioBuffer | null> {
    let clip = this.#clips.get(name)
    if (!clip) {
      clip = this.#load(name)
      this.#clips.set(name, clip)
    }
    return clip
  }

  /** A file that isn't there is told once and silent from then on; the network may be back the next time. */
  async #load(name: string): Promise<AudioBuffer | null> {
    const url = this.#address(name)
    try {
      const reply = await this.#outside.fetch(url).catch(error => {
        this.#clips.delete(name)
        throw error
      })
      if (!reply.ok || !this.#context) throw new Error('not found')
      return await this.#context.decodeAudioData(await reply.arrayBuffer())
    } catch (error) {
      this.#outside.log(`no sound ${url}: ${error instanceof Error ? error.message : error}`)
      return null
    }
  }
}

const within = (volume: number) => Math.min(Math.max(volume, 0), 100) || 0

export const sound = new Sound()

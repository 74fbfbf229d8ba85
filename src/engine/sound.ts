/** What sounding takes from outside; tests hand in their own. */
export interface Outside {
  fetch(url: string): Promise<Pick<Response, 'ok' | 'arrayBuffer'>>
  context(): AudioContext
  /** Tells about touches and about the page going to the background and back. */
  page: Pick<Document, 'addEventListener' | 'removeEventListener' | 'hidden'> | null
  log(line: string): void
}

const outside: Outside = {
  fetch: url => fetch(url),
  context: () => new AudioContext(),
  page: typeof document === 'undefined' ? null : document,
  log: line => console.warn(line),
}

/** Browsers let a page sound only from one of these on. */
const touches = ['pointerdown', 'pointerup', 'keydown'] as const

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
  #playing: { name: string; source: AudioBufferSourceNode | null } | null = null
  readonly #effects = new Set<AudioBufferSourceNode>()
  #musicVolume = 50
  #effectVolume = 50
  #musicOn = true
  #effectsOn = true

  constructor(given: Partial<Outside> = {}) {
    this.#outside = { ...outside, ...given }
    const { page } = this.#outside
    for (const touch of touches) page?.addEventListener(touch, this.#wake, true)
    page?.addEventListener('visibilitychange', () => {
      if (page.hidden) void this.#context?.suspend()
      else void this.#context?.resume()
    })
  }

  #wake = (): void => {
    if (!this.#context) {
      const context = this.#outside.context()
      this.#context = context
      this.#musicGain = context.createGain()
      this.#effectGain = context.createGain()
      this.#musicGain.connect(context.destination)
      this.#effectGain.connect(context.destination)
      this.#tune()
    }
    const context = this.#context
    void context.resume().then(() => {
      if (context.state !== 'running') return
      for (const touch of touches) this.#outside.page?.removeEventListener(touch, this.#wake, true)
    })
  }

  /** Plays a piece until another is asked for; before the first touch it waits. */
  playMusic(name: string): void {
    this.#musicName = name
    this.#tune()
  }

  stopMusic(): void {
    this.playMusic('')
  }

  play(name: string): void {
    if (!name || !this.#effectsOn || !this.#context || this.#outside.page?.hidden) return
    const asked = this.#context.currentTime
    void this.#clip(name).then(clip => {
      const { context, gain } = { context: this.#context, gain: this.#effectGain }
      // a step that is heard a second late only confuses
      if (!clip || !context || !gain || !this.#effectsOn || context.currentTime - asked > 1) return
      const source = this.#start(context, clip, gain)
      this.#effects.add(source)
      source.onended = () => this.#effects.delete(source)
    })
  }

  stop(): void {
    this.stopMusic()
    for (const source of this.#effects) source.stop()
    this.#effects.clear()
  }

  /** 0 to 100. */
  get musicVolume(): number {
    return this.#musicVolume
  }
  set musicVolume(volume: number) {
    this.#musicVolume = within(volume)
    this.#tune()
  }
  get effectVolume(): number {
    return this.#effectVolume
  }
  set effectVolume(volume: number) {
    this.#effectVolume = within(volume)
    this.#tune()
  }
  get musicOn(): boolean {
    return this.#musicOn
  }
  set musicOn(on: boolean) {
    this.#musicOn = on
    this.#tune()
  }
  get effectsOn(): boolean {
    return this.#effectsOn
  }
  set effectsOn(on: boolean) {
    this.#effectsOn = on
    this.#tune()
  }

  /** Brings what is heard in line with what is wanted. */
  #tune(): void {
    if (!this.#context || !this.#musicGain || !this.#effectGain) return
    // ears hear a tenth of the power as half as loud
    this.#musicGain.gain.value = (this.#musicVolume / 100) ** 2
    this.#effectGain.gain.value = this.#effectsOn ? (this.#effectVolume / 100) ** 2 : 0
    const wanted = this.#musicOn ? this.#musicName : ''
    if (wanted === (this.#playing?.name ?? '')) return
    this.#playing?.source?.stop()
    this.#playing = null
    if (wanted) void this.#begin(wanted)
  }

  async #begin(name: string): Promise<void> {
    const playing: { name: string; source: AudioBufferSourceNode | null } = { name, source: null }
    this.#playing = playing
    const clip = await this.#clip(name)
    // music is long and played once in a while: it is not kept
    if (clip) this.#clips.delete(name)
    if (clip && this.#playing === playing && this.#context && this.#musicGain)
      playing.source = this.#start(this.#context, clip, this.#musicGain, true)
  }

  #start(context: AudioContext, clip: AudioBuffer, gain: GainNode, loop = false): AudioBufferSourceNode {
    const source = context.createBufferSource()
    source.buffer = clip
    source.loop = loop
    source.connect(gain)
    source.start()
    return source
  }

  #clip(name: string): Promise<AudioBuffer | null> {
    let clip = this.#clips.get(name)
    if (!clip) {
      clip = this.#load(name)
      this.#clips.set(name, clip)
    }
    return clip
  }

  /** A sound that can't be had is told once and silent from then on. */
  async #load(name: string): Promise<AudioBuffer | null> {
    const url = `${this.root}${name.endsWith('.mp3') ? name : `${name}.mp3`}`
    try {
      const reply = await this.#outside.fetch(url)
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

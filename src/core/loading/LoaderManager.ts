import { assets, type Bundle, type Picture } from '../../engine/assets'
import type { DigitFont } from '../../engine/canvas/digits'
import { guard } from '../../engine/faults'
import { type Prefab, prefabs } from '../../engine/page/prefabs'
import { binManager } from '../../needs/binManager'
import { type BundleSource, pfconst } from '../../needs/pfconst'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { MyLog } from '../MyLog'
import { ServerTimeUtils } from '../ServerTimeUtils'
import { noteFiles } from './ahead'
import { askAgain } from './askAgain'
import { dataVersion, modelVersion } from './bundleVersion'
import { BeforLoadKey, MainBeforManager } from './MainBeforManager'
import { RemoteLoadManager } from './RemoteLoadManager'

/** Bundles: packages of assets. */
export enum BundleType {
  /** The client's own prefabs, which are not in a bundle. */
  Default = 0,
  BundleImages = 1,
  BundleMap = 2,
  BundleData = 3,
  ModelRes = 4,
}

/** The types of assets, by the name of their kind. */
interface AssetKinds {
  prefab: Prefab
  picture: Picture
  bytes: Uint8Array
  font: DigitFont
}

/** The type of an asset by its bundle. */
type AssetOf<B extends BundleType> = B extends BundleType.Default
  ? Prefab
  : B extends BundleType.BundleImages
    ? Picture
    : Uint8Array

/** A released picture that is kept for a while, in case it is needed again. */
interface CacheInfo {
  url: string
  res: Picture
  /** When it may be removed. */
  time: number
}

/** The `ModelType` of the packed figure parts, by the name of their file. */
const MODEL_TYPES = { cloth: 0, weapon: 1, wing: 2, hat: 4, shield: 5 } as const
/** The `ModelType` of the effects. */
const EFFECT_TYPE = 3
/** The files that every player needs to enter the world, in this order. */
const ENTRY_FILES = ['effect', 'names', 'tables', ...Object.keys(MODEL_TYPES), 'frameindex']

/**
 * Repeats `load` until it succeeds. After a failure the player sees a message and decides when to try again, so that no
 * screen waits forever.
 */
function loadUntilDone(load: () => Promise<unknown>, done: () => void): void {
  load().then(
    () => guard(done),
    () => {
      void askAgain('资源加载失败，请检查网络后重试', () => loadUntilDone(load, done))
    },
  )
}

/** Loads assets: the client's prefabs, and the bundles from the server. */
export class LoaderManager {
  /** The root of the edition's files on the server. */
  static loadUrl = ''
  static readonly #bundles = new Map<BundleType, Promise<Bundle>>()
  /** The loading of the bundles, while it lasts. */
  static #loading: Promise<void> | null = null
  /** The source of the bundles that are loaded or being loaded, as JSON. Another server may have other bundles. */
  static #sourceKey = ''
  static readonly #fonts = new Map<string, () => Promise<DigitFont>>()
  static readonly #cache = new Map<string, CacheInfo>()

  /** Called once the edition (channel) is known. */
  static init(): void {
    if (MainBeforManager.getKey(BeforLoadKey.loaderInit)) return
    MainBeforManager.setKey(BeforLoadKey.loaderInit)
    LoaderManager.loadUrl = pfconst.cdnUrl()
    RemoteLoadManager.getInstance().init(LoaderManager.loadUrl)
  }

  // --- the server's bundles ---

  /** Calls back when all bundles are loaded. */
  static initBundle(done: () => void): void {
    if (LoaderManager.#areBundlesLoaded()) done()
    else loadUntilDone(LoaderManager.#loadBundles, done)
  }

  /** Starts loading the chosen server's bundles, and the files for the world in them, before they are needed. */
  static expectBundles(): void {
    if (!LoaderManager.#areBundlesLoaded()) LoaderManager.#expectEntryFiles().catch(() => {})
  }
  static async #expectEntryFiles(): Promise<void> {
    await LoaderManager.#loadBundles()
    const bundle = await LoaderManager.#bundle(BundleType.BundleData)
    // a player who comes back from the world has them already
    if (MainBeforManager.getKey(BeforLoadKey.loaderEffect)) return
    for (const name of ENTRY_FILES) assets.expect(bundle.url(`config/${name}`))
  }

  static #areBundlesLoaded(): boolean {
    const sourceKey = JSON.stringify(pfconst.bundles())
    return (
      MainBeforManager.getKey(BeforLoadKey.loaderBundle) === true && LoaderManager.#sourceKey === sourceKey
    )
  }

  static #loadBundles = (): Promise<void> => {
    const source = pfconst.bundles()
    const sourceKey = JSON.stringify(source)
    if (LoaderManager.#loading && LoaderManager.#sourceKey === sourceKey) return LoaderManager.#loading
    LoaderManager.#sourceKey = sourceKey
    MainBeforManager.delKey(BeforLoadKey.loaderBundle)
    // if the player chooses another server meanwhile, only the newer loading counts
    const loading = LoaderManager.#fetchBundles(source)
      .then(() => {
        if (LoaderManager.#loading === loading) MainBeforManager.setKey(BeforLoadKey.loaderBundle)
      })
      .finally(() => {
        if (LoaderManager.#loading === loading) LoaderManager.#loading = null
      })
    LoaderManager.#loading = loading
    return loading
  }

  static async #fetchBundles(source: BundleSource): Promise<void> {
    const bundles = LoaderManager.#bundles
    bundles.clear()
    const load = async (url: string, version: Promise<string> | string) => {
      try {
        return await assets.bundle(url, await version)
      } catch (error) {
        MyLog.error('load bundle error', error)
        throw error
      }
    }
    const addBundle = (type: BundleType, ...args: Parameters<typeof load>) => {
      const bundle = load(...args)
      bundles.set(type, bundle)
      return bundle
    }
    // the game can be played without these pictures
    addBundle(BundleType.BundleImages, `${source.url}/BundleImages`, '').catch(() => {})
    const needed = [addBundle(BundleType.BundleData, `${source.url}/BundleData`, dataVersion(source))]
    if (source.modelUrl)
      needed.push(addBundle(BundleType.ModelRes, `${source.modelUrl}/ModelBundle`, modelVersion(source)))
    await Promise.all(needed)
  }

  static async #bundle(type: BundleType): Promise<Bundle> {
    if (!MainBeforManager.getKey(BeforLoadKey.loaderBundle)) await LoaderManager.#loadBundles()
    const bundle = await LoaderManager.#bundles.get(type)
    if (!bundle) throw new Error(`the bundle ${BundleType[type]} isn't loaded`)
    return bundle
  }

  static async #read(path: string, read: (bytes: Uint8Array) => void): Promise<void> {
    try {
      const bundle = await LoaderManager.#bundle(BundleType.BundleData)
      const bytes = await bundle.bytes(path)
      noteFiles(bundle.url(path))
      try {
        read(bytes)
      } catch (error) {
        bundle.distrust(path)
        throw error
      }
    } catch (error) {
      MyLog.error('load config failed', path.replace('config/', ''), error)
      throw error
    }
  }

  /** Loads and reads a file that the game can't do without, then calls `done`. */
  static loadData(path: string, read: (bytes: Uint8Array) => void, done: () => void): void {
    loadUntilDone(() => LoaderManager.#read(path, read), done)
  }

  static #readModels(path: string, read: typeof binManager.loadBinConfig): Promise<unknown> {
    const files = Object.entries(MODEL_TYPES)
    return Promise.all(
      files.map(([name, kind]) => LoaderManager.#read(path + name, bytes => read(kind, bytes))),
    )
  }

  /** Loads what a player sees of the figures' models at first. */
  static loadBinConfig(done: () => void): void {
    const areModelsLoaded = () => MainBeforManager.getKey(BeforLoadKey.loaderBin) === true
    if (areModelsLoaded()) {
      done()
      return
    }
    const load = () =>
      Promise.all([
        LoaderManager.#readModels('config/', (kind, bytes) => {
          // a second caller may be slower, and must not replace the whole models
          if (!areModelsLoaded()) binManager.loadBinConfig(kind, bytes)
        }),
        LoaderManager.#read('config/frameindex', binManager.loadActionOrder),
      ])
    loadUntilDone(load, () => {
      MainBeforManager.setKey(BeforLoadKey.loaderBin)
      done()
    })
  }

  /**
   * Loads the whole models, from the files whose names begin with "later". Figures that are shown already use them from
   * their next action on.
   */
  static loadLaterModels(done: () => void): void {
    const load = () => LoaderManager.#readModels('config/later', binManager.loadBinConfig)
    LoaderManager.loadBinConfig(() => loadUntilDone(load, done))
  }

  /** Loads the effects, then emits `LOAD_EFFECT_SUCCESS`. */
  static loadEffect(): void {
    const notify = () => EventUtils.instance.emit(EventType.LOAD_EFFECT_SUCCESS)
    if (MainBeforManager.getKey(BeforLoadKey.loaderEffect)) {
      notify()
      return
    }
    const read = (bytes: Uint8Array) => binManager.loadBinConfig(EFFECT_TYPE, bytes)
    LoaderManager.loadData('config/effect', read, () => {
      MyLog.log('loadEffect success')
      MainBeforManager.setKey(BeforLoadKey.loaderEffect)
      notify()
    })
  }

  // --- single assets ---

  /**
   * Loads an asset, whose kind follows from the bundle. Calls back with the error or null, and the asset. A picture
   * arrives with one hold, which `releaseRes` gives back.
   */
  static loadRes<B extends BundleType = BundleType.Default>(
    path: string,
    callback: (error: unknown, asset: AssetOf<B> | null) => void,
    bundle = BundleType.Default as B,
  ): void {
    let kind: keyof AssetKinds = 'bytes'
    if (bundle === BundleType.Default) kind = 'prefab'
    else if (bundle === BundleType.BundleImages) kind = 'picture'
    LoaderManager.#load(path, kind, bundle).then(
      asset => {
        if (kind === 'picture') (asset as Picture).hold()
        guard(() => callback(null, asset as AssetOf<B>))
      },
      error => guard(() => callback(error, null)),
    )
  }

  /**
   * Loads an asset of a given kind. Unlike `loadRes`, it calls back with the path and the asset, or with the error and
   * null, and a picture arrives without a hold.
   */
  static loadResByType<K extends keyof AssetKinds>(
    path: string,
    kind: K,
    callback: (pathOrError: unknown, asset: AssetKinds[K] | null) => void,
    bundle = BundleType.Default,
  ): void {
    LoaderManager.#load(path, kind, bundle).then(
      asset => guard(() => callback(path, asset as AssetKinds[K])),
      error => guard(() => callback(error, null)),
    )
  }

  /** Loads a picture font. Calls back like `loadResByType`. */
  static loadBitmapFont(
    path: string,
    callback: (pathOrError: unknown, font: DigitFont | null) => void,
    bundle = BundleType.Default,
  ): void {
    LoaderManager.loadResByType(path, 'font', callback, bundle)
  }
  /** Sets how the picture font of a path is drawn. These fonts are drawn at run time, not loaded. */
  static defineFont(path: string, draw: () => Promise<DigitFont>): void {
    LoaderManager.#fonts.set(path, draw)
  }

  /** Marks a file as damaged, so that the next request loads it again, without the browser's cache. */
  static async distrust(path: string, type: BundleType): Promise<void> {
    const bundle = await LoaderManager.#bundle(type)
    bundle.distrust(path)
  }

  static async #load(path: string, kind: keyof AssetKinds, type: BundleType): Promise<unknown> {
    if (kind === 'prefab') return prefabs.load(path.replace(/^prefab\//, ''))
    if (kind === 'font') {
      const draw = LoaderManager.#fonts.get(path)
      if (!draw) throw new Error(`there is no font ${path}`)
      return draw()
    }
    const bundle = await LoaderManager.#bundle(type)
    if (kind === 'picture') return bundle.picture(path)
    const bytes = await bundle.bytes(path)
    noteFiles(bundle.url(path))
    return bytes
  }

  /**
   * Gives back a hold on a picture. It stays loaded for `keepTime` ms, in case it is needed again, or forever if that is
   * negative.
   */
  static releaseRes(res: Picture, keepTime = 60_000): void {
    if (keepTime < 0) return
    if (keepTime > 0) {
      const time = ServerTimeUtils.clientTime + keepTime
      const cached = LoaderManager.#cache.get(res.key)
      if (cached) cached.time = time
      else LoaderManager.#cache.set(res.key, { url: res.key, res: res.hold(), time })
    }
    res.release()
  }

  /** Releases kept pictures whose time is over and that nobody else holds. */
  static onFrame(): void {
    const now = ServerTimeUtils.clientTime
    for (const { url, res, time } of LoaderManager.#cache.values()) {
      if (time > now || res.holds > 1) continue
      LoaderManager.#cache.delete(url)
      res.release()
    }
  }
}

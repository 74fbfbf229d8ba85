import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { assets, type Bundle, Picture } from '../../engine/assets'
import { memoryStorage, useStorage } from '../../engine/storage'
import { binManager } from '../../needs/binManager'
import { nativeManager } from '../../needs/nativeManager'
import type { BundleSource } from '../../needs/pfconst'
import { pfconst } from '../../needs/pfconst'
import { EventProxy } from '../EventProxy'
import { EventType } from '../EventType'
import { BundleType, LoaderManager } from './LoaderManager'
import { BeforLoadKey, MainBeforManager } from './MainBeforManager'

/** The files on the server. Tests remove some of them, or change the version file. */
const files = new Set<string>()
let versionFile = 'v1'
/** The addresses of the requested bundles, in order. */
const requested: string[] = []
const events = EventProxy.create()
/** What the button of the last error message does. */
let retry: (() => void) | undefined

/** The packed figure parts, and the file with the order of their actions. */
const looks = ['cloth', 'weapon', 'wing', 'hat', 'shield', 'frameindex'].map(name => `config/${name}`)
/** The numbers of the first five of these files, and that of the effects. */
const MODEL_TYPES = [0, 1, 2, 4, 5]
const EFFECT_TYPE = 3
/** Chooses the server, whose bundles are below `url`, and those of the models below `modelUrl` on a phone. */
const chooseServer = (more: Partial<BundleSource> = {}) =>
  vi
    .spyOn(pfconst, 'bundles')
    .mockReturnValue({ url: '/b', modelUrl: '', fixedVersion: '', svrIndex: 3, ...more })

beforeEach(() => {
  vi.useFakeTimers()
  MainBeforManager.loadStatusMap.clear()
  useStorage(memoryStorage())
  versionFile = 'v1'
  requested.length = 0
  retry = undefined
  // the whole models are in files of their own, whose names begin with "later"
  for (const file of ['/b/BundleData', '/b/BundleImages', '/m/ModelBundle', 'config/effect', ...looks])
    files.add(file).add(file.replace('config/', 'config/later'))
  chooseServer()
  vi.spyOn(pfconst, 'pid').mockReturnValue('p')
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(assets, 'expect').mockReturnValue()
  vi.spyOn(assets, 'text').mockImplementation(async () => versionFile)
  vi.spyOn(assets, 'bundle').mockImplementation(async (url, version) => {
    requested.push(`${url} ${version}`)
    if (!files.has(url)) throw new Error(`no ${url}`)
    return {
      url: (path: string) => path,
      bytes: async (path: string) => {
        if (!files.has(path)) throw new Error(`no ${path}`)
        return new TextEncoder().encode(path)
      },
    } as Bundle
  })
  events.addEvent(EventType.MAIN_BEFOR_ERR, (_text, sure) => {
    retry = sure
  })
})
afterEach(() => {
  events.removeAllEventListeners()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

const settle = () => vi.advanceTimersByTimeAsync(0)

test('waits for the data bundle, and tries again after a failure', async () => {
  const done = vi.fn()
  files.delete('/b/BundleData')
  LoaderManager.initBundle(done)
  await settle()
  expect(done).not.toHaveBeenCalled()
  expect(MainBeforManager.getKey(BeforLoadKey.loaderBundle)).toBeFalsy()

  files.add('/b/BundleData')
  retry?.()
  await settle()
  expect(done).toHaveBeenCalledTimes(1)
  const requests = requested.length
  LoaderManager.initBundle(done)
  expect(done).toHaveBeenCalledTimes(2)
  expect(requested).toHaveLength(requests)
})

test('uses bundles that were loaded ahead, and loads those of another server even while the first ones are loading', async () => {
  const done = vi.fn()
  LoaderManager.expectBundles()
  await settle()
  LoaderManager.initBundle(done)
  expect(done).toHaveBeenCalledTimes(1)
  // the bundles with the pictures and the data
  expect(requested).toHaveLength(2)
  expect(assets.expect).toHaveBeenCalledWith('config/tables')

  // the player first selects one server, and then enters another
  chooseServer({ url: '/c' })
  LoaderManager.expectBundles()
  chooseServer({ url: '/b', svrIndex: 4 })
  LoaderManager.initBundle(done)
  expect(done).toHaveBeenCalledTimes(1)
  await settle()
  expect(done).toHaveBeenCalledTimes(2)
  expect(requested.at(-1)).toBe('/b/BundleData v1')
  expect(retry).toBeUndefined()
})

test('waits for both bundles on a phone, and calls back once', async () => {
  chooseServer({ modelUrl: '/m' })
  const done = vi.fn()
  files.delete('/m/ModelBundle')
  LoaderManager.initBundle(done)
  await settle()
  expect(done).not.toHaveBeenCalled()
  files.add('/m/ModelBundle')
  retry?.()
  await settle()
  expect(done).toHaveBeenCalledTimes(1)
})

/** The version in which the client requests the data bundle. */
const requestedVersion = async (more: Partial<BundleSource> = {}) => {
  chooseServer(more)
  MainBeforManager.loadStatusMap.clear()
  requested.length = 0
  LoaderManager.initBundle(() => {})
  await settle()
  return requested.find(address => address.startsWith('/b/BundleData'))?.split(' ')[1]
}

test("keeps a phone's data while the server keeps its version", async () => {
  vi.spyOn(nativeManager, 'isNativeAndroid').mockReturnValue(true)
  expect(await requestedVersion({ backVersion: 5 })).toBe('v1')
  versionFile = 'v2'
  expect(await requestedVersion({ backVersion: 5 })).toBe('v1')
  expect(await requestedVersion({ backVersion: 6 })).toBe('v2')
  // the first of several versions applies to everybody
  versionFile = 'v3,v2'
  expect(await requestedVersion({ backVersion: 6 })).toBe('v3')
})

test('loads the newest data in a browser, or the version that the page names', async () => {
  expect(await requestedVersion()).toBe('v1')
  versionFile = 'v2'
  expect(await requestedVersion()).toBe('v2')
  expect(await requestedVersion({ fixedVersion: 'old' })).toBe('old')
})

test('passes on models and effects by their kind, and tries again after a missing file', async () => {
  const read: (string | number)[] = []
  vi.spyOn(binManager, 'loadBinConfig').mockImplementation(kind => void read.push(kind))
  vi.spyOn(binManager, 'loadActionOrder').mockImplementation(() => void read.push('order'))
  const done = vi.fn()
  files.delete('config/hat')
  LoaderManager.loadBinConfig(done)
  await settle()
  expect(done).not.toHaveBeenCalled()
  expect(console.error).toHaveBeenCalledOnce()
  expect(console.error).toHaveBeenCalledWith('load config failed', 'hat', expect.any(Error))
  files.add('config/hat')
  read.length = 0
  retry?.()
  await settle()
  expect(done).toHaveBeenCalledTimes(1)
  expect(read.sort()).toEqual([...MODEL_TYPES, 'order'])
  expect(MainBeforManager.getKey(BeforLoadKey.loaderBin)).toBe(true)

  let loads = 0
  events.addEvent(EventType.LOAD_EFFECT_SUCCESS, () => loads++)
  LoaderManager.loadEffect()
  await settle()
  LoaderManager.loadEffect()
  expect(loads).toBe(2)
  expect(read.at(-1)).toBe(EFFECT_TYPE)
})

test('whole models replace those that are seen at first, and are never replaced by them', async () => {
  const read: string[] = []
  vi.spyOn(binManager, 'loadBinConfig').mockImplementation(
    (kind, bytes) => void read.push(`${kind} ${new TextDecoder().decode(bytes)}`),
  )
  files.delete('config/hat')
  const [first, second, whole] = [vi.fn(), vi.fn(), vi.fn()]
  // the first caller lacks a file until the whole models are there
  LoaderManager.loadBinConfig(first)
  await settle()
  const retryFirst = retry
  files.add('config/hat')
  LoaderManager.loadBinConfig(second)
  await settle()
  read.length = 0
  LoaderManager.loadLaterModels(whole)
  await settle()
  retryFirst?.()
  await settle()
  expect([first, second, whole].map(done => done.mock.calls.length)).toEqual([1, 1, 1])
  expect(read.sort()).toEqual(
    MODEL_TYPES.map((kind, i) => `${kind} config/later${looks[i]?.replace('config/', '')}`),
  )
})

test("doesn't load the data again because pictures are missing", async () => {
  files.delete('/b/BundleImages')
  LoaderManager.initBundle(() => {})
  await settle()
  const requests = requested.length
  const arrived = vi.fn()
  LoaderManager.loadRes('bg', arrived, BundleType.BundleImages)
  await settle()
  expect(arrived).toHaveBeenCalledWith(expect.any(Error), null)
  expect(requested).toHaveLength(requests)
})

test('returns a single asset with its path, or only the error', async () => {
  const got: unknown[] = []
  const take = (...reply: unknown[]) => got.push(reply)
  LoaderManager.loadResByType('config/hat', 'bytes', take, BundleType.BundleData)
  LoaderManager.loadResByType('mapdata/none', 'bytes', take, BundleType.BundleData)
  await settle()
  expect(got).toEqual([
    ['config/hat', new TextEncoder().encode('config/hat')],
    [new Error('no mapdata/none'), null],
  ])
})

test('keeps a released picture for a while, and longer while somebody else holds it', () => {
  const image = { width: 1, height: 1 } as ImageBitmap
  const picture = new Picture('a', image, () => 0).hold().hold()
  const FOREVER = -1
  LoaderManager.releaseRes(picture, FOREVER)
  expect(picture.holds).toBe(2)
  // the loader takes over one of the two holds, and keeps it while the other one lasts
  LoaderManager.releaseRes(picture)
  vi.advanceTimersByTime(60_000)
  LoaderManager.onFrame()
  expect(picture.holds).toBe(2)
  LoaderManager.releaseRes(picture)
  vi.advanceTimersByTime(59_999)
  LoaderManager.onFrame()
  expect(picture.holds).toBe(1)
  vi.advanceTimersByTime(1)
  LoaderManager.onFrame()
  expect(picture.holds).toBe(0)
})

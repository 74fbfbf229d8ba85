import { afterEach, expect, test, vi } from 'vitest'
import { assets, Picture } from '../../engine/assets'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { useFeatures } from '../features.fixture'
import loading from './feature'
import { RemoteLoadManager } from './RemoteLoadManager'
import { IMG_URL_TYPE, RemoveLoadUtils } from './RemoveLoadUtils'

useFeatures(loading)

afterEach(() => {
  RemoteLoadManager.destroyInstance()
  vi.restoreAllMocks()
})

const pictureOf = (url: string) => new Picture(url, { width: 1, height: 1 } as ImageBitmap, () => 0)

test('builds addresses from the root and the folder of their kind', () => {
  RemoteLoadManager.getInstance().init('/remote')
  expect(RemoveLoadUtils.getImgUrl('itemicon/defaultitem.png')).toBe('/remote/itemicon/defaultitem.png')
  expect(RemoveLoadUtils.getImgUrl('a', IMG_URL_TYPE.DEFAULT)).toBe('/remote/a')
  expect(RemoveLoadUtils.getImgUrl('w1', '.png', IMG_URL_TYPE.ICON_NAME)).toBe('/remote/nameicon/w1.png')
  RemoteLoadManager.getInstance().init('/res/')
})

test('holds an image until its last holder releases it, even if one did so before it was loaded', async () => {
  const picture = pictureOf('a')
  vi.spyOn(assets, 'picture').mockResolvedValue(picture)
  const remote = RemoteLoadManager.getInstance()
  const arrived = vi.fn()
  for (let i = 0; i < 3; i++) remote.loadIconImg('a', arrived)
  remote.releaseRes('a')
  await Promise.resolve()
  expect(arrived.mock.calls).toEqual([
    ['a', picture],
    ['a', picture],
    ['a', picture],
  ])
  remote.releaseRes('a')
  expect(picture.holds).toBe(1)
  remote.releaseRes('a')
  expect(picture.holds).toBe(0)
  // one release too many is ignored
  remote.releaseRes('a')
  expect(picture.holds).toBe(0)
})

test("doesn't hold an image that nobody wants any more, and returns null for a missing one", async () => {
  const picture = pictureOf('a')
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(assets, 'picture').mockResolvedValueOnce(picture).mockRejectedValueOnce(new Error('404'))
  const remote = RemoteLoadManager.getInstance()
  const arrived = vi.fn()
  remote.loadIconImg('a', arrived)
  remote.releaseRes('a')
  remote.loadIconImg('b', arrived)
  await Promise.resolve()
  await Promise.resolve()
  expect(picture.holds).toBe(0)
  expect(arrived.mock.calls).toEqual([
    ['a', picture],
    ['b', null],
  ])
})

test('every ten seconds, pictures that nobody has used for a minute are released', () => {
  const sweep = vi.spyOn(assets, 'sweep').mockImplementation(() => {})
  const remote = RemoteLoadManager.getInstance()
  const minute = 60_000
  for (let second = 1; second <= 25; second++) remote.releaseCatch(1)
  expect(sweep.mock.calls).toEqual([[minute], [minute]])
})

test('requests an image again on the next map after a network error', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const load = vi.spyOn(assets, 'picture').mockRejectedValue(new TypeError('Failed to fetch'))
  const ask = () =>
    new Promise(arrived =>
      RemoteLoadManager.getInstance().loadTexture('small.jpg', (_, picture) => arrived(picture)),
    )
  await ask()
  await ask()
  EventUtils.instance.emit(EventType.MAP_WILL_CHANGE, 'm2', 'm1')
  await ask()
  expect(load).toHaveBeenCalledTimes(2)
})

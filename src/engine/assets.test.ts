import { expect, test, vi } from 'vitest'
import { Assets, type Picture } from './assets'

/** Makes `Assets` with files by address. A picture's file contains its width. */
function makeAssets(files: Record<string, string>) {
  const requested: string[] = []
  const clock = { now: 0 }
  const closed: number[] = []
  const image = (width: number): ImageBitmap => ({ width, height: 1, close: () => closed.push(width) })
  const assets = new Assets({
    fetch: async url => {
      requested.push(url)
      const file = files[url]
      return new Response(file ?? 'not found', { status: file === undefined ? 404 : 200 })
    },
    decode: async file => image(Number(await file.text())),
    shrink: async ({ width }, times) => image(width / times),
    now: () => clock.now,
  })
  return { assets, requested, clock, closed, files }
}

test("returns a bundle's files by their path", async () => {
  const { assets, requested } = makeAssets({
    '/res/Data/index.json?v=7%26': '{"version":"7&","files":{"config/cloth":"config/cloth.ab.bin"}}',
    '/res/Data/config/cloth.ab.bin': 'AB',
  })
  const bundle = await assets.bundle('/res/Data', '7&')
  expect([...(await bundle.bytes('config/cloth'))]).toEqual([65, 66])
  await expect(bundle.bytes('toString')).rejects.toThrow('/res/Data has no toString')
  expect(requested).toHaveLength(2)
})

test('reports a failed file, and loads it again for the next request', async () => {
  const { assets, files } = makeAssets({})
  await expect(assets.bytes('/a.bin')).rejects.toThrow('/a.bin answered 404')
  await expect(assets.picture('/a.png')).rejects.toThrow('404')
  files['/a.png'] = '3'
  expect((await assets.picture('/a.png')).width).toBe(3)
})

test('returns a file that was loaded ahead, and requests it again if that has failed', async () => {
  const { assets, requested, files } = makeAssets({ '/a.bin': 'A' })
  assets.expect('/a.bin')
  assets.expect('/b.bin')
  await expect.poll(() => requested.length).toBe(2)
  files['/b.bin'] = 'B'
  files['/a.bin'] = 'C'
  const read = async (url: string) => new TextDecoder().decode(await assets.bytes(url))
  expect([await read('/a.bin'), await read('/b.bin'), await read('/a.bin')]).toEqual(['A', 'B', 'C'])
  expect(requested).toEqual(['/a.bin', '/b.bin', '/b.bin', '/a.bin'])
})

test('keeps a picture that was loaded ahead until `forgetExpected`', async () => {
  const { assets } = makeAssets({ '/a.png': '3' })
  assets.expectPicture('/a.png')
  assets.expectPicture('/gone.png')
  await expect.poll(() => assets.heldUrls).toEqual(['/a.png'])
  assets.sweep()
  expect(assets.size).toBe(1)
  assets.forgetExpected()
  assets.sweep()
  expect(assets.size).toBe(0)
})

test('loads a picture once, and keeps it while it is held', async () => {
  const { assets, requested, clock, closed } = makeAssets({ '/a.png': '3' })
  const [a, second] = await Promise.all([assets.picture('/a.png'), assets.picture('/a.png')])
  expect(second).toBe(a)
  expect(requested.length).toBe(1)
  let copies = 1
  a.own(() => copies--)

  a.hold().hold()
  a.release()
  assets.sweep()
  expect(assets.size).toBe(1)
  expect(copies).toBe(1)

  clock.now = 1000
  a.release()
  expect(() => a.release()).toThrow('/a.png')
  clock.now = 1500
  assets.sweep(600)
  expect(assets.size).toBe(1)
  assets.sweep(500)
  expect(assets.size).toBe(0)
  expect(copies).toBe(0)
  expect(closed).toEqual([3])
})

test('neither returns nor holds a picture that the caller no longer wants', async () => {
  const { assets } = makeAssets({ '/a.png': '3' })
  const got: Picture[] = []
  const errors: unknown[] = []
  const use = (url: string) =>
    assets.use(
      url,
      p => got.push(p),
      e => errors.push(e),
    )
  use('/a.png')()
  use('/missing.png')()
  const picture = await assets.picture('/a.png')
  await assets.picture('/missing.png').catch(() => {})
  expect(got).toEqual([])
  expect(errors).toEqual([])
  expect(picture.holds).toBe(0)

  const stop = use('/a.png')
  expect(got).toEqual([picture])
  expect(picture.holds).toBe(1)
  stop()
  stop()
  expect(picture.holds).toBe(0)
})

test('prepares a picture for the screen before returning it', async () => {
  const { assets } = makeAssets({ '/a.png': '3' })
  let take = () => {}
  const taken = new Promise<void>(done => {
    take = done
  })
  const log: string[] = []
  assets.prepare = async picture => {
    log.push('wanted')
    await taken
    log.push(`there ${picture.width}`)
  }
  const release = assets.use(
    '/a.png',
    () => log.push('shown'),
    () => {},
  )
  const loading = assets.picture('/a.png')
  await expect.poll(() => log).toEqual(['wanted'])
  assets.sweep()
  take()
  await loading
  expect(log).toEqual(['wanted', 'there 3', 'shown'])
  release()
})

test('keeps the full image only while a caller needs it', async () => {
  const { assets, closed } = makeAssets({ '/a.png': '400000' })
  const picture = await assets.picture('/a.png')
  const seen = () => [picture.isFull, picture.image.width * (1 / picture.ratio), picture.width]
  const ready = vi.fn()
  picture.keepFullImage(ready)()
  await expect.poll(seen).toEqual([false, 400_000, 400_000])
  expect(closed).toEqual([400_000])
  expect(ready).not.toHaveBeenCalled()

  const [stop, alsoStop] = [picture.keepFullImage(ready), picture.keepFullImage(ready)]
  await expect.poll(seen).toEqual([true, 400_000, 400_000])
  expect(ready).toHaveBeenCalledTimes(2)
  stop()
  stop()
  await Promise.resolve()
  expect(picture.isFull).toBe(true)
  alsoStop()
  assets.sweep()
  await expect.poll(() => closed).toEqual([400_000, 400_000, 100_000])
})

test('loads pictures of crowds at half their size when memory is short, but not others', async () => {
  const huge = 100 * 2 ** 20
  const { assets, clock } = makeAssets({
    '/robe.png': `${huge / 4}`,
    '/hat.png': '4000',
    '/boss.png': '4000',
  })
  const robe = (await assets.picture('/robe.png', { isOfMany: true })).hold()
  const hat = await assets.picture('/hat.png', { isOfMany: true })
  expect(robe.ratio).toBe(1)
  expect(hat.ratio).toBe(0.5)
  expect(hat.width).toBe(4000)
  expect(hat.image.width).toBe(2000)
  expect(await assets.picture('/hat.png', { isOfMany: true })).toBe(hat)
  // the player's own picture has the full size, and is then used for all
  const ownPicture = await assets.picture('/hat.png')
  expect([ownPicture.ratio, (await assets.picture('/boss.png')).ratio]).toEqual([1, 1])
  expect(await assets.picture('/hat.png', { isOfMany: true })).toBe(ownPicture)
  // there is memory again as soon as nobody needs the large picture
  robe.release()
  clock.now += 10_000
  assets.sweep(1_000)
  expect((await assets.picture('/hat.png', { isOfMany: true })).ratio).toBe(1)
})

test("loads only a few pictures at a time, while urgent ones and other files don't wait", async () => {
  const { assets, requested, files } = makeAssets({ '/a.bin': 'A' })
  const names = Array.from({ length: 9 }, (_, i) => `/${i}.png`)
  for (const name of names.slice(3)) files[name] = '3'
  assets.urgent.add('/8.png')
  const all = Promise.allSettled(names.map(name => assets.picture(name)))
  await assets.bytes('/a.bin')
  expect(requested.slice(0, 6)).toEqual([...names.slice(0, 4), '/8.png', '/a.bin'])
  expect((await all).map(({ status }) => status === 'fulfilled')).toEqual(names.map(name => name in files))
})

import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { afterEach, expect, test, vi } from 'vitest'
import { startServer } from '../../../server/client.fixture'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameUtils } from '../../core/GameUtils'
import { LoaderManager } from '../../core/loading/LoaderManager'
import { memoryStorage, storage, useStorage } from '../../engine/storage'
import { setEditions } from '../channel/editions'
import { Pfconst } from '../channel/Pfconst'
import { PfManger } from '../channel/PfManger'
import { AssetsManager, type FileStore, readManifest } from './AssetsManager'
import { HotUpdate } from './HotUpdate'
import { md5 } from './md5'
import { VersionManager } from './VersionManager'

/** A simulated phone, whose files are in a temporary folder. */
class Phone implements FileStore {
  readonly root = mkdtempSync(join(tmpdir(), 'phone-'))
  readonly writablePath = `${this.root}/`
  searchPaths = ['/installed/']
  exists = existsSync
  read = (path: string) => new Uint8Array(readFileSync(path))
  remove = (path: string) => rmSync(path)
  makeFolder(path: string): void {
    mkdirSync(path, { recursive: true })
  }
  write(path: string, bytes: Uint8Array): void {
    this.makeFolder(dirname(path))
    writeFileSync(path, bytes)
  }
  move(from: string, to: string): void {
    this.makeFolder(dirname(to))
    renameSync(from, to)
  }
}

const files = { 'index.html': '<p>new', 'assets/game.js': 'play()', 'assets/美.png': 'picture' }
const bus = EventUtils.instance
/** The function that really downloads files. */
const download = AssetsManager.fetch
const listener = {}
let phone: Phone
/** The requested addresses. */
let requested: string[]
/** The messages that the player sees, and functions that press their button. */
let messages: { text: string; press: () => void }[]
/** How often the update has ended, so that the login can continue. */
let ends: number
/** Continues `nextMessage` when a message has arrived. */
let wake = () => {}

/** Waits for the next message, and removes it from the list. */
async function nextMessage(): Promise<{ text: string; press: () => void }> {
  while (!messages.length) await new Promise<void>(done => (wake = done))
  return messages.shift() as { text: string; press: () => void }
}

/** Restarts the client, with the files that are on the phone. */
function start(): void {
  VersionManager.destroyInstance()
  VersionManager.serverVersion = 1
  VersionManager.hotUpdate = null
  VersionManager.isFinishUpdate = false
  ends = 0
  requested = []
  messages = []
  VersionManager.checkHotUpdate()
}

/** Starts a server with a page of three files, and a phone with the first version of the client. */
async function setUp(clientVersion: string): Promise<void> {
  phone = new Phone()
  const page = join(phone.root, 'page')
  for (const [name, text] of Object.entries(files))
    phone.write(join(page, name), new TextEncoder().encode(text))
  const { server } = await startServer({ page })
  server.game.store.kept.clientVersion = clientVersion
  const host = `http://127.0.0.1:${server.port}`
  const installers = { android: `${host}/lorecrest/native_version/{pid}_{os}/{pid}.apk`, ios: '' }
  setEditions({ endpoints: { local: { login: host, content: host } }, testWords: ['debug'], installers })
  useStorage(memoryStorage())
  globalThis.platform = undefined
  globalThis.nativeShell = {
    kind: 'android',
    exec: () => {},
    notchHeight: () => 0,
    statusBarDirection: () => '0',
    isEmulator: () => false,
    files: phone,
  }
  vi.spyOn(LoaderManager, 'init').mockImplementation(() => {})
  PfManger.createPlatForm({ pid: 'local' })
  Pfconst.svrIndex = server.game.server.index
  AssetsManager.fetch = address => {
    requested.push(address.slice(host.length))
    return download(address)
  }
  bus.on(
    EventType.MAIN_BEFOR_ERR,
    (text, press) => {
      messages.push({ text, press: press ?? (() => {}) })
      wake()
    },
    listener,
  )
  bus.on(EventType.HOT_UPDATE_END, () => void ends++, listener)
}

afterEach(() => {
  bus.offTarget(listener)
  globalThis.nativeShell = undefined
  AssetsManager.fetch = download
  vi.restoreAllMocks()
  if (phone) rmSync(phone.root, { recursive: true, force: true })
})

const installed = (name: string) => join(phone.root, 'daver-remote-asset', name)

test('a new version is offered, downloaded, and used after the restart', async () => {
  await setUp('1.0.1')
  const reload = vi.spyOn(GameUtils, 'reloadGame').mockImplementation(() => {})
  start()
  const offer = await nextMessage()
  expect(offer.text).toBe('发现新版本需要消耗1Mb, 立即体验')
  // the installed version 1.0.0, followed by the newest one
  expect(storage.get('GAME_VERSION')).toBe('1.0.0.1.0.1')
  // entering again shows the question again
  VersionManager.checkHotUpdate()
  expect(messages.shift()?.text).toBe(offer.text)
  offer.press()
  const done = await nextMessage()
  expect(done.text).toBe('更新完成，重新启动后可体验最新版本')
  expect(ends).toBe(0)
  expect(readFileSync(installed('assets/美.png'), 'utf8')).toBe('picture')
  expect(phone.searchPaths).toEqual([`${installed('')}/`, '/installed/'])
  // the list of servers has the version 1.0.1 as a number
  expect(storage.get('SERVER_VERSION')).toBe('10001')
  expect(storage.get('GAME_VERSION')).toBe('1.0.1.1.0.1')
  done.press()
  expect(reload).toHaveBeenCalledOnce()

  // now the version is current, and the login continues without a question
  const over = new Promise<void>(end => bus.once(EventType.HOT_UPDATE_END, end))
  start()
  await over
  expect(requested).toEqual([])
  expect(messages).toEqual([])
})

test.each([
  ['a damaged file', (reply: Response) => new Response(`${reply.status}`)],
  ['an interrupted download', () => Promise.reject(new TypeError('network'))],
  [
    'a full disk',
    (reply: Response) => {
      phone.write = (path, bytes) => {
        if (path.endsWith('game.js')) throw new Error('full')
        Phone.prototype.write.call(phone, path, bytes)
      }
      return reply
    },
  ],
])('%s changes nothing, and the next start downloads only the missing files', async (_, disturb) => {
  await setUp('1.0.1')
  const working = AssetsManager.fetch
  AssetsManager.fetch = async address => {
    const reply = await working(address)
    if (!address.endsWith('game.js')) return reply
    // waits until the other files are downloaded
    await vi.waitFor(() =>
      expect(readdirSync(join(phone.root, 'daver-remote-asset_temp/assets'))).toHaveLength(1),
    )
    return disturb(reply)
  }
  start()
  ;(await nextMessage()).press()
  // 4 stands for a file that couldn't be downloaded or stored
  expect((await nextMessage()).text).toBe('更新失败(4)')
  expect(ends).toBe(1)
  expect(existsSync(installed('project.manifest'))).toBe(false)
  expect(storage.get('SERVER_VERSION')).toBeNull()

  AssetsManager.fetch = working
  // the disk has room again: without the function that fails, the phone has that of its class
  Reflect.deleteProperty(phone, 'write')
  start()
  ;(await nextMessage()).press()
  expect((await nextMessage()).text).toContain('更新完成')
  expect(requested.filter(path => path.includes('assets/'))).toEqual(['/update/1.0.1/assets/game.js'])
  expect(readFileSync(installed('assets/game.js'), 'utf8')).toBe('play()')
})

test('the login continues if no file can be written', async () => {
  await setUp('1.0.1')
  phone.makeFolder = () => {
    throw new Error('full')
  }
  const over = new Promise<void>(end => bus.once(EventType.HOT_UPDATE_END, end))
  start()
  await over
  expect(ends).toBe(1)
  expect(messages).toEqual([])
  expect(storage.get('SERVER_VERSION')).toBeNull()
})

test('a new major version requires a new installer', async () => {
  await setUp('2.0.0')
  const open = vi.fn()
  vi.stubGlobal('open', open)
  start()
  const { text, press } = await nextMessage()
  expect(text).toContain('请先卸载')
  press()
  expect(ends).toBe(0)
  expect(open.mock.calls[0]?.[0]).toMatch(/\/local_android\/local\.apk$/)
  vi.unstubAllGlobals()
})

test('an update with files outside its folder is refused', async () => {
  await setUp('1.0.1')
  const working = AssetsManager.fetch
  AssetsManager.fetch = async address => {
    const manifest = { version: '1.0.1', packageUrl: '', assets: { '../../evil.js': { size: 1, md5: '' } } }
    return address.endsWith('project.manifest') ? Response.json(manifest) : working(address)
  }
  start()
  // 2 stands for the new version's list of files
  expect((await nextMessage()).text).toBe('更新失败(2)')

  const names = ['', '/etc/passwd', '../up', 'a/../../up', 'a//b', 'C:\\x', 'a\\..\\b', '.', 'a/./b', 'a/']
  for (const name of names)
    expect(
      readManifest(JSON.stringify({ version: '1', assets: { [name]: { size: 1, md5: '' } } })),
      name,
    ).toBeNull()
  expect(readManifest('{"version":"1","searchPaths":["../"]}')).toBeNull()
  expect(readManifest('{"version":"1","assets":{"a":{"size":1}}}')).toBeNull()
  expect(readManifest('{"version":"1","assets":{"a/b-1.js":{"size":1,"md5":""}}}')).not.toBeNull()
})

test('versions are compared number by number', () => {
  const { versionCompareHandle } = new HotUpdate(VersionManager)
  const cases = [
    ['1.2', '1.2', 0],
    ['1.2', '1.2.0', -1],
    ['1.10.0', '1.9.9', 1],
    ['2.1.5', '3.0.0', -1],
    ['1.0.1', '1.0', 1],
  ] as const
  for (const [a, b, sign] of cases) expect(Math.sign(versionCompareHandle(a, b))).toBe(sign)
})

test('digests are MD5, for empty files, for files that just miss one block, and for long ones', () => {
  /** A text of the letter "a". */
  const text = (length: number) => new Uint8Array(length).fill(97)
  expect(md5(text(0))).toBe('d41d8cd98f00b204e9800998ecf8427e')
  expect(md5(text(56))).toBe('3b0c8ac703f828b04c6c197006d17218')
  expect(md5(text(1000))).toBe('cabe45dcc9ae5b66ba86600cca6b8ba8')
})

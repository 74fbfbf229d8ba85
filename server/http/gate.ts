import { createHash, randomBytes, timingSafeEqual } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Origin } from '../Link'
import type { Settings } from '../settings'

const here = new Set(['localhost', '127.0.0.1', '[::1]'])

/**
 * Who may come in, and as what. This machine may always play. Others in the network need the guests' key, since
 * anybody who gets in can sign in under any name. Whoever has the master's key may also try everything out.
 */
export class Gate {
  readonly masterKey: string
  /** None while only this machine may come in. */
  readonly guestKey: string | undefined
  readonly #cookie: string

  constructor({ lan, masterKey, port }: Pick<Settings, 'lan' | 'masterKey' | 'port'>) {
    this.masterKey = masterKey || randomBytes(16).toString('hex')
    this.guestKey = lan ? randomBytes(6).toString('hex') : undefined
    // servers on other ports of this machine share the cookies
    this.#cookie = `key-${port}`
  }

  /** Where a request comes from; none for one that stays outside. */
  admit(request: IncomingMessage, cross = false): Origin | undefined {
    const { host = '', origin } = request.headers
    const own = addressOf(`http://${host}`)
    const page = origin === undefined ? own : addressOf(origin)
    // A page from elsewhere has no business here, whatever its name leads to, and neither has one from another port.
    // Only the cross-server server is spoken to by the pages of this one.
    if (!own || page?.hostname !== own.hostname || (page.host !== own.host && !cross)) return undefined
    if (isFromElsewhere(request) && !cross) return undefined
    const { hostname } = own
    const { remoteAddress: address = '' } = request.socket
    const isNear = here.has(hostname) && /^(::ffff:)?127\.|^::1$/.test(address)
    const keys = [keyIn(request.url), this.#kept(request)]
    const isMaster = keys.some(key => isSame(key, this.masterKey))
    const isGuest = keys.some(key => isSame(key, this.guestKey))
    return isNear || isGuest || isMaster ? { address, host: hostname, isMaster, cross } : undefined
  }

  /** The page is asked for with a key; what the browser asks for then has it too. */
  cookie(request: IncomingMessage): string | undefined {
    const key = keyIn(request.url)
    const isMaster = isSame(this.#kept(request), this.masterKey)
    const isNews = isSame(key, this.masterKey) || (isSame(key, this.guestKey) && !isMaster)
    return isNews ? `${this.#cookie}=${key}; HttpOnly; SameSite=Strict; Path=/` : undefined
  }

  /** The same address without the master's key, which is not for the eyes of others; none when it has no such key. */
  withoutKey({ url = '' }: IncomingMessage): string | undefined {
    if (!isSame(keyIn(url), this.masterKey)) return undefined
    const { pathname, searchParams } = new URL(url, 'http://-')
    searchParams.delete('key')
    return searchParams.size ? `${pathname}?${searchParams}` : pathname
  }

  #kept({ headers }: IncomingMessage): string | undefined {
    const cookies = (headers.cookie ?? '').split(/; */)
    return cookies.find(cookie => cookie.startsWith(`${this.#cookie}=`))?.slice(this.#cookie.length + 1)
  }
}

/** Pictures and frames of other pages name no origin. They may lead to the game, and to nothing else in it. */
function isFromElsewhere({ headers, url }: IncomingMessage): boolean {
  const isLink = headers['sec-fetch-mode'] === 'navigate' && headers['sec-fetch-dest'] === 'document'
  const isOther = ['same-site', 'cross-site'].includes(String(headers['sec-fetch-site']))
  return isOther && !(isLink && /^\/(\?|$)/.test(url ?? ''))
}

/** Anybody can ask for anything here, also for what is no address. */
const keyIn = (url = ''): string | undefined => new URLSearchParams(url.split('?')[1]).get('key') ?? undefined

/** In a time that tells nothing about the right one. */
function isSame(key: string | undefined, right: string | undefined): boolean {
  const digest = (text: string) => createHash('sha256').update(text).digest()
  return key !== undefined && right !== undefined && timingSafeEqual(digest(key), digest(right))
}

function addressOf(url: string): URL | undefined {
  return URL.canParse(url) ? new URL(url) : undefined
}

/** Tells somebody who has no key which door to take. */
export function refuse(response: ServerResponse): void {
  response.writeHead(403, { 'Content-Type': 'text/plain; charset=utf-8' })
  response.end('请用启动时显示的完整地址打开。\nOpen the whole address that was printed at start.\n')
}

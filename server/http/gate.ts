import { createHash, randomBytes, timingSafeEqual } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { NO_KEY } from '../../src/core/net/farewell'
import type { Kept } from '../disk/Store'
import type { Origin } from '../Link'
import type { Settings } from '../settings'

declare module '../disk/Store' {
  interface Kept {
    /** The key in the address for guests. It is saved, so that the address still works after a restart. */
    guestKey?: string
  }
}

/** The names by which a browser reaches a server on its own machine. */
const localNames = new Set(['localhost', '127.0.0.1', '[::1]'])

/**
 * Decides who can connect, and with which rights. Without `LAN`, only browsers on this machine can. With it, everybody
 * needs the guest key, also on this machine, since requests from a proxy look like local ones, and every guest can sign
 * in under any name. The master key also gives access to the game master's commands.
 */
export class Gate {
  readonly masterKey: string
  /** Missing if only this machine can connect. */
  readonly guestKey?: string
  readonly #cookie: string

  constructor({ lan, masterKey, port }: Pick<Settings, 'lan' | 'masterKey' | 'port'>, kept: Partial<Kept>) {
    this.masterKey = masterKey || randomBytes(16).toString('hex')
    if (lan === 'new') delete kept.guestKey
    if (lan) this.guestKey = kept.guestKey ??= randomBytes(6).toString('hex')
    // browsers send the same cookies to all ports of a machine
    this.#cookie = `key-${port}`
  }

  /** Whether a request comes from the game's own page, and not from another website or another port. */
  isOurs(request: IncomingMessage): boolean {
    const { host, origin } = request.headers
    const server = addressOf(`http://${host}`)
    const page = origin === undefined ? server : addressOf(origin)
    return server !== undefined && page?.host === server.host && !isFromElsewhere(request)
  }

  /** The origin of a request; `undefined` if it must be refused. */
  admit(request: IncomingMessage): Origin | undefined {
    if (!this.isOurs(request)) return undefined
    const { host, origin = `http://${host}` } = request.headers
    const { hostname, port, protocol } = new URL(origin)
    const isNear = !this.guestKey && localNames.has(hostname) && isHere(request.socket.remoteAddress)
    const isMaster = this.#hasKey(request, this.masterKey)
    if (!isNear && !isMaster && !this.#hasKey(request, this.guestKey)) return undefined
    return {
      address: sourceOf(request),
      host: hostname,
      port: Number(port) || (protocol === 'https:' ? 443 : 80),
      isMaster,
    }
  }

  /** Whether a guest with the right key is refused only because a proxy has changed the `Host` header. */
  isMisnamed(request: IncomingMessage): boolean {
    return this.#hasKey(request, this.guestKey) && !this.isOurs(request)
  }

  /** The cookie that saves the key of the page's address for all further requests; `undefined` if it isn't needed. */
  cookie(request: IncomingMessage): string | undefined {
    const key = keyIn(request.url)
    const isMaster = isSame(this.#keyInCookie(request), this.masterKey)
    // the guest key doesn't replace the master key
    const isNew = isSame(key, this.masterKey) || (isSame(key, this.guestKey) && !isMaster)
    return isNew ? `${this.#cookie}=${key}; HttpOnly; SameSite=Strict; Path=/` : undefined
  }

  /**
   * The address without the master key, so that nobody reads the key on the screen; `undefined` if it contains none.
   */
  withoutKey({ url = '' }: IncomingMessage): string | undefined {
    if (!isSame(keyIn(url), this.masterKey)) return undefined
    const { pathname, searchParams } = new URL(url, 'http://-')
    searchParams.delete('key')
    return searchParams.size ? `${pathname}?${searchParams}` : pathname
  }

  #hasKey(request: IncomingMessage, key: string | undefined): boolean {
    return isSame(keyIn(request.url), key) || isSame(this.#keyInCookie(request), key)
  }

  /** The key in the request's cookie. */
  #keyInCookie({ headers }: IncomingMessage): string | undefined {
    const cookies = (headers.cookie ?? '').split(/; */)
    return cookies.find(cookie => cookie.startsWith(`${this.#cookie}=`))?.slice(this.#cookie.length + 1)
  }
}

/** Whether an IP address is that of this machine. */
const isHere = (address = ''): boolean => /^(::ffff:)?127\.|^::1$/.test(address)

/**
 * The IP address of the client. If a proxy on this machine forwards the request, it is the last entry of
 * `X-Forwarded-For`: the entries before it can be forged by the client. No rights depend on it.
 */
function sourceOf({ headers, socket }: IncomingMessage): string {
  const { remoteAddress = '' } = socket
  const [named] = String(headers['x-forwarded-for'] ?? '').match(/[^\s,]+$/) ?? []
  return (isHere(remoteAddress) && named) || remoteAddress
}

/** Whether another website caused the request. Only a link to the start page is allowed from there. */
function isFromElsewhere({ headers, url }: IncomingMessage): boolean {
  const isLink = headers['sec-fetch-mode'] === 'navigate' && headers['sec-fetch-dest'] === 'document'
  const isOther = ['same-site', 'cross-site'].includes(String(headers['sec-fetch-site']))
  return isOther && !(isLink && /^\/(\?|$)/.test(url ?? ''))
}

/** The key in a request's address, which may be malformed. */
const keyIn = (url = ''): string | undefined => new URLSearchParams(url.split('?')[1]).get('key') ?? undefined

/** Compares two keys in constant time, so that nobody can guess the right one from the duration. */
function isSame(key: string | undefined, right: string | undefined): boolean {
  const digest = (text: string) => createHash('sha256').update(text).digest()
  return key !== undefined && right !== undefined && timingSafeEqual(digest(key), digest(right))
}

function addressOf(url: string): URL | undefined {
  return URL.canParse(url) ? new URL(url) : undefined
}

/**
 * Answers a refused request with an explanation. If guests can come in with a key, the address lacks it; otherwise the
 * server has to be started with `LAN=1` first.
 */
export function refuse(response: ServerResponse, admitsGuests = true): void {
  const words = admitsGuests
    ? `${NO_KEY}。
This address has no key, or a former one. Ask for the whole address that was printed at start.`
    : `这里只有开服的电脑能进。要请朋友来玩，请用 LAN=1 启动，并把打印出的 /?key=... 接在网址后面。
Only the machine of the server may come in. For friends start it with LAN=1, and put the /?key=... that it prints behind this address.`
  response.writeHead(403, { 'Content-Type': 'text/plain; charset=utf-8' })
  response.end(`${words}\n`)
}

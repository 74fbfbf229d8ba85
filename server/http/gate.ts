import { randomBytes } from 'node:crypto'
import type { IncomingMessage } from 'node:http'
import type { Origin } from '../Link'

const here = new Set(['localhost', '127.0.0.1', '[::1]'])

/**
 * Who may come in. This machine always may. Others in the network need the key that was printed at start: anybody
 * who gets in can sign in under any name.
 */
export class Gate {
  readonly key: string | undefined

  constructor(lan: boolean) {
    this.key = lan ? randomBytes(6).toString('hex') : undefined
  }

  /** Where a request comes from; none for one that stays outside. */
  admit(request: IncomingMessage, cross = false): Origin | undefined {
    const { host, origin } = request.headers
    const name = nameOf(`http://${host}`)
    // a page from elsewhere has no business here, whatever address its name leads to
    if (!name || (origin !== undefined && nameOf(origin) !== name)) return undefined
    const near = here.has(name) && /^(::ffff:)?127\.|^::1$/.test(request.socket.remoteAddress ?? '')
    return near || this.#hasKey(request) ? { host: name, near, cross } : undefined
  }

  #hasKey({ headers, url }: IncomingMessage): boolean {
    if (!this.key) return false
    return keyIn(url) === this.key || new RegExp(`(^|; )key=${this.key}(;|$)`).test(headers.cookie ?? '')
  }

  /** The page is asked for with the key; what it loads then has it too. */
  cookie(url: string | undefined): string | undefined {
    return this.key && keyIn(url) === this.key
      ? `key=${this.key}; HttpOnly; SameSite=Strict; Path=/`
      : undefined
  }
}

/** Anybody can ask for anything here, also for what is no address. */
const keyIn = (url = ''): string | null => new URLSearchParams(url.split('?')[1]).get('key')

function nameOf(url: string): string {
  return URL.canParse(url) ? new URL(url).hostname : ''
}

import { guard } from '../../engine/faults'
import { Pfconst } from './Pfconst'

/** Ms without an answer after which a request counts as failed. */
const PATIENCE = 15_000

/** HTTP requests to the edition's services. */
export class HttpUtil {
  /** Replaced by tests. */
  static fetch = (address: string): Promise<Response> =>
    fetch(address, { signal: AbortSignal.timeout(PATIENCE) })

  /**
   * Sends a GET request after filling in the remaining placeholders of the address. The callback gets the reply: a
   * value if it is JSON, else a text, or `false` if the request fails.
   */
  static get(url: string, params: Record<string, string | number>, done: (reply: unknown) => void): void {
    const filled = Pfconst.parseUrl(url)
    if (!filled) {
      queueMicrotask(() => guard(() => done(false)))
      return
    }
    const query = new URLSearchParams(Object.entries(params).map(([k, v]) => [k, String(v)])).toString()
    const address = query ? `${filled}${filled.includes('?') ? '&' : '?'}${query}` : filled
    void HttpUtil.#read(address).then(reply => guard(() => done(reply)))
  }

  static async #read(address: string): Promise<unknown> {
    try {
      const reply = await HttpUtil.fetch(address)
      return reply.ok ? parsed(await reply.text()) : false
    } catch {
      return false
    }
  }
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

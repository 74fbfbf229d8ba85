import { type Endpoints, editions, endpointsOf } from './editions'

/** The editions' service addresses. */
export class PlatformConfigManager {
  /** The addresses by the edition's id without suffix. */
  static get HttpConfig(): Record<string, Endpoints> {
    return Object.fromEntries(Object.entries(editions.endpoints).map(([pid, row]) => [pid, endpointsOf(row)]))
  }
}

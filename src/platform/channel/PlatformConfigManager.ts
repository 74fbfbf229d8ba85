import { type Endpoints, editions, endpointsOf } from './editions'

export class PlatformConfigManager {
  /** The service addresses of every edition, by its id without suffix. */
  static get HttpConfig(): Record<string, Endpoints> {
    return Object.fromEntries(Object.entries(editions.endpoints).map(([pid, row]) => [pid, endpointsOf(row)]))
  }
}

import { ServerTimeUtils } from '../../core/ServerTimeUtils'

/** Cooldowns under any keys: settings, items, groups of items. */
export class CDManager {
  /** When each ends, by the client's clock. */
  static readonly #ends = new Map<string, number>()

  static setCd(key: string | number, ms: number): void {
    CDManager.#ends.set(String(key), ServerTimeUtils.clientTime + ms)
  }
  /** In ms; 0 for one that has ended or never began. */
  static getLeftTime(key: string | number): number {
    return Math.max(0, (CDManager.#ends.get(String(key)) ?? 0) - ServerTimeUtils.clientTime)
  }
  static isEnd(key: string | number): boolean {
    return CDManager.getLeftTime(key) === 0
  }
}

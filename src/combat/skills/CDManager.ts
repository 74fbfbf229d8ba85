import { ServerTimeUtils } from '../../core/ServerTimeUtils'

/** Cooldowns by key: of a setting, an item or a group of items. */
export class CDManager {
  /** The client's time at which each cooldown ends. */
  static readonly #ends = new Map<string, number>()

  static setCd(key: string | number, ms: number): void {
    CDManager.#ends.set(String(key), ServerTimeUtils.clientTime + ms)
  }
  /** The rest of a cooldown in ms; 0 if it has ended or never began. */
  static getLeftTime(key: string | number): number {
    return Math.max(0, (CDManager.#ends.get(String(key)) ?? 0) - ServerTimeUtils.clientTime)
  }
  static isEnd(key: string | number): boolean {
    return CDManager.getLeftTime(key) === 0
  }
}

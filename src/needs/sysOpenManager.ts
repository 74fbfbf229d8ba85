import { need } from '../engine/needs'

export const sysOpenManager = need('hud', {
  /** The feature is open to the player; with `_showMsg` they are told what it takes. */
  isOpenById: (_system: string, _ignoreActivity?: boolean, _showMsg?: boolean): boolean => false,
  /** Whether the feature is open to which a panel and its tab belong. Unless `_silent` the player is told what it takes. */
  checkIsOpen: (_panel: string, _tab?: unknown, _silent?: boolean): boolean => true,
  /** Opens everything, for game masters. */
  openAllSystem: (): void => {},
  /** The player has reached the level: what waits for it opens. */
  triggerByLv: (_level: number): void => {},
  /** The player has the rights of a game master, or lost them. */
  triggerByGm: (_gm: number): void => {},
  /** A task has come to a new state. */
  triggerByTask: (_taskId: string, _status: number): void => {},
  /** The VIP level has changed. */
  triggerByVipLv: (_level: number): void => {},
  /** What features of a kind of their own wait for has changed. */
  triggerBySpecial: (): void => {},
  /** The player was reborn. */
  triggerByZsLevel: (): void => {},
  /** The player has paid. */
  triggerByRMBLevel: (): void => {},
  /** A kind of equipment was opened. */
  triggerByOpenEquip: (): void => {},
})

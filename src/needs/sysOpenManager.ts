// Calls that the room `hud` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

interface Asked {
  /** If it isn't, the player hears what is missing. */
  tellsWhy?: boolean
}

export const sysOpenManager = need('hud', {
  /** The feature is open to the player. */
  isOpenById: (_system: string, _asked?: Asked): boolean => false,
  /** The feature is open to which a panel, or one of its tabs, belongs. */
  checkIsOpen: (_panel: string, _asked?: Asked & { tab?: unknown }): boolean => true,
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

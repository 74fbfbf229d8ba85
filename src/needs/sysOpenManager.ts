// Calls that the room `hud` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** Options for the question whether a system is open. */
interface CheckOptions {
  /** Whether the player is shown what is missing, if the system isn't open. */
  tellsWhy?: boolean
}

/** The systems of the game, which open as the player progresses. */
export const sysOpenManager = need('hud', {
  /** Whether a system is open to the player. */
  isOpenById: (_system: string, _options?: CheckOptions): boolean => false,
  /** Whether the system is open to which a panel, or one of its tabs, belongs. */
  checkIsOpen: (_panel: string, _options?: CheckOptions & { tab?: unknown }): boolean => true,
  /** Opens all systems but activities, for game masters. */
  openAllSystem: (): void => {},
  /** Opens the systems that need this level. */
  triggerByLv: (_level: number): void => {},
  /** Called when the player has got or lost the rights of a game master. */
  triggerByGm: (_gm: number): void => {},
  /** Called when a task has a new state. */
  triggerByTask: (_taskId: string, _status: number): void => {},
  /** Called when the VIP level has changed. */
  triggerByVipLv: (_level: number): void => {},
  /** Called when one of the special conditions of systems may have changed. */
  triggerBySpecial: (): void => {},
  /** Called after a rebirth. */
  triggerByZsLevel: (): void => {},
  /** Called after a payment. */
  triggerByRMBLevel: (): void => {},
  /** Checks all closed systems. Called when a kind of equipment was opened, or it isn't known what has changed. */
  triggerByOpenEquip: (): void => {},
})

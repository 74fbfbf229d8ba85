import { need } from '../engine/needs'

export const sysOpenManager = need('hud', {
  triggerByYsLevel: (): void => {},
  sysClose: (_systemId: string): void => {},
  isOpenById: (_system: string): boolean => false,
  /** Whether the feature is open to which a panel and its tab belong. The player is told what it takes. */
  checkIsOpen: (_panel: string, _tab?: unknown): boolean => true,
  openAllSystem: (): void => {},
  triggerByLv: (_level: number): void => {},
  triggerByGm: (_gm: number): void => {},
  triggerByVipLv: (_level: number): void => {},
  triggerBySpecial: (): void => {},
  triggerByZsLevel: (): void => {},
  triggerByRMBLevel: (): void => {},
  triggerByOpenEquip: (): void => {},
})

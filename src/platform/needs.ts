import { need } from '../engine/needs'

export const app = need('app', {
  /** Loads the code of all rooms, whose message handlers must be there before the first connection. */
  loadRooms: (): Promise<void> => Promise.resolve(),
  /** Makes the map ready for the player's arrival. */
  openMap: (): Promise<void> => Promise.resolve(),
})

export const shop = need('shop', {
  /** The price in yuan after vouchers; -1 while nobody can tell it, which no channel accepts. */
  getRealeRmb: (_rechargeId: number | string): number => -1,
})

export const social = need('social', {
  familyName: (): string => '',
})

export const tasks = need('tasks', {
  /** Whether the main task may go on by itself. */
  setAutoStatus: (_on: boolean): void => {},
  beginAutoMainTask: (): void => {},
})

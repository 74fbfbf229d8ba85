// The player's progress in the trial tower (天关), and the prices of its floors.
import { ActiveManager } from '../../activities/state/ActiveManager'
import { ATT } from '../../config/ATT'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { getItemName } from '../../items/things/rows'
import type { TianGuanRow } from './tables'

export const FLOORS = 18
/** The activity that lowers the price in charms. */
const CHEAPER = 'kf_yongchuangtianguan'

/** How many floors the player has cleared since he last began at the bottom. */
export const clearedFloors = (): number => GameAPI.numberOf(ATT.attr_tower_floor)

export const floorRows = (): TianGuanRow[] => [...rows('TianGuanCfg')].sort((a, b) => a.index - b.index)
/** The floor that the player can enter next; `undefined` after the last one. */
export const nextFloor = (): TianGuanRow | undefined =>
  floorRows().find(({ index }) => index === clearedFloors() + 1)

/** The price of a floor in charms. */
export const charmsFor = ({ activityConsumeGold, consumeGold }: TianGuanRow): number =>
  ActiveManager.instance.activeOpenByCfg(CHEAPER) ? activityConsumeGold : consumeGold
/** The price of a floor in tickets, as a text. */
export const ticketsFor = ({ consumeItems: [ticket, count] }: TianGuanRow): string =>
  `${getItemName(ticket)}*${count}`
/** Whether the player has paid for a floor already: if he left it, he can begin it again for free. */
export const isPaid = ({ index }: TianGuanRow): boolean => GameAPI.numberOf(ATT.attr_tower_paid) === index
/** The text for a floor that the player has paid for. */
export const PAID = '免费'
/** Both prices of a floor, as a text. */
export const costOf = (floor: TianGuanRow): string =>
  isPaid(floor) ? PAID : `${ticketsFor(floor)}或${charmsFor(floor)}灵符`

// Maintenance: players are told in time, and sent out as it begins. Only the white list and the game masters stay.
import { ProtoId } from '../../protocol/ids'
import { DisconnectCase } from '../../src/config/enums'
import { announceAll } from '../announce'
import { feature } from '../feature'
import type { Game } from '../Game'
import { perGame } from '../perGame'

const MINUTE = 60_000
/** How many minutes before it begins everybody is told once more. */
const REMINDERS = [1, 3, 5, 10, 15, 30]
const NOTICE = 'maintenance'

declare module '../Store' {
  interface Kept {
    /** When the next maintenance begins, as `game.now` tells it. */
    maintenanceAt?: number
  }
}

/** The latest reminder that players have heard, in minutes. */
const reminded = perGame(() => ({ at: Number.POSITIVE_INFINITY }))

const timeLeft = (game: Game): string =>
  `${Math.max(1, Math.ceil(((game.store.kept.maintenanceAt ?? 0) - game.now()) / MINUTE))}分钟`

/** It begins after so many minutes, or at once. */
export function beginMaintenance(game: Game, minutes = 0): void {
  game.store.kept.maintenanceAt = game.now() + minutes * MINUTE
  reminded(game).at = minutes
  if (minutes) announceAll(game, NOTICE, timeLeft(game))
  else closeDoors(game)
}

export function endMaintenance({ store: { kept } }: Game): void {
  kept.maintenance = false
  delete kept.maintenanceAt
}

/** Whether that account comes in, and stays, while others have to wait outside. */
export const isAlwaysWelcome = ({ store, settings }: Game, account: string, isMaster: boolean): boolean =>
  store.kept.accounts[account]?.white === true || (isMaster && settings.gmAccounts.includes(account))

function closeDoors(game: Game): void {
  const { kept } = game.store
  delete kept.maintenanceAt
  kept.maintenance = true
  for (const player of [...game.players.values()])
    if (!isAlwaysWelcome(game, player.role.account, player.gm > 0))
      game.dismiss(player, DisconnectCase.serverClose)
}

export default feature({
  second(game) {
    const { maintenanceAt } = game.store.kept
    if (maintenanceAt === undefined) return
    const left = maintenanceAt - game.now()
    if (left <= 0) return closeDoors(game)
    const due = REMINDERS.find(minutes => left <= minutes * MINUTE)
    const last = reminded(game)
    if (due === undefined || due >= last.at) return
    last.at = due
    announceAll(game, NOTICE, timeLeft(game))
  },

  /** Who comes now hasn't heard of it. */
  came(player) {
    const { game } = player
    if (game.store.kept.maintenanceAt !== undefined)
      player.send(ProtoId.S_403, { type: NOTICE, list: [timeLeft(game)] })
  },
})

// The chests of the treasure hunt: what is in them goes by the day of the server.
import { hunt } from '../../content/events'
import { table } from '../../content/tables'
import { feature } from '../feature'
import { keep } from '../prizes'
import { openDay } from '../world/calendar'
import { Drop } from '../world/Drop'
import { lay } from './drops'

export default feature({
  did(player, deed, id) {
    const { region, game } = player
    if (deed !== 'gathered' || id !== hunt.chest || !region) return
    const day = openDay(game)
    const today = table('TanbaoCfg').find(row => row.startTime <= day && (!row.endTime || day <= row.endTime))
    const { items = [] } = today ?? {}
    const [item, count] = items[Math.floor(game.settings.random() * items.length)] ?? []
    if (!item) return
    const found = [new Drop(item, count ?? 1, player)]
    keep(game, found)
    lay(region, player, found)
  },
})

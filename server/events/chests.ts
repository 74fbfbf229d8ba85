// The chests of the treasure hunt: what is in them goes by the day of the server.

import { table } from '../../content/tables'
import { hunt } from '../../content/world/events'
import { anyOf } from '../base/dice'
import { win } from '../base/fights/win'
import { feature } from '../feature'
import { openDay } from '../world/calendar'

export default feature({
  did(player, deed, id) {
    const { game } = player
    if (deed !== 'gathered' || id !== hunt.chest) return
    const day = openDay(game)
    const today = table('TanbaoCfg').find(row => row.startTime <= day && (!row.endTime || day <= row.endTime))
    const [item, count] = anyOf(game, today?.items ?? []) ?? []
    if (item) win(player, player, [[item, 100, count ?? 1]])
  },
})

// The chests of the treasure hunt (荒野寻宝): their contents depend on the age of the server.

import { table } from '../../content/tables'
import { treasureHunt } from '../../content/world/events'
import { anyOf } from '../base/dice'
import { layPrizes } from '../base/fights/win'
import { feature } from '../feature'
import { openDay } from '../world/calendar'

export default feature({
  did(player, deed, id) {
    const { game } = player
    if (deed !== 'gathered' || id !== treasureHunt.chest) return
    const day = openDay(game)
    const contents = table('TanbaoCfg').find(
      row => row.startTime <= day && (!row.endTime || day <= row.endTime),
    )
    const [item, count = 1] = anyOf(game, contents?.items ?? []) ?? []
    if (item) layPrizes(player, player, [[item, 100, count]])
  },
})

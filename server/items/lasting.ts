// Things that are there for some time only.
import { row } from '../../content/tables'
import { each } from '../base/again'
import { remove } from '../base/goods/bag'
import { notify } from '../base/people/someone'
import { feature } from '../feature'

const isTime = each(5_000)

export default feature({
  everySecond(game) {
    if (!isTime(game)) return
    const now = game.date()
    for (const player of game.players.values()) {
      const over = player.role.items?.filter(({ lastTime }) => lastTime && Number(lastTime) <= now) ?? []
      if (!over.length) continue
      remove(player, over)
      for (const { id } of over) notify(player, 'e_item_over', row('ItemCfg', id)?.name ?? '')
    }
  },
})

// The evenings at the fire in the city: sitting there teaches something, and brings some coins.
import { coins, exp } from '../../content/progression'
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { pay, teach } from '../character'
import { feature } from '../feature'
import type { Game } from '../Game'
import { runOf } from '../schedule'
import { home } from '../world/maps'
import { Player } from '../world/Player'

const EVENING = 'hd_gouhuo'
const FIRE = 'm1091001'
/** Around the ground that the fire takes. */
const SEATS = { x: 12, y: 10 }
/** Seconds between two bites, and what each is worth in minutes of hunting. */
const PAUSE = 15
const WORTH = 0.12

const since = new WeakMap<Game, number>()

export default feature({
  second(game) {
    if (!runOf(game, EVENING)) return
    const passed = (since.get(game) ?? 0) + 1
    since.set(game, passed % PAUSE)
    if (passed >= PAUSE) feast(game)
  },
})

function feast(game: Game): void {
  const fire = row('NpcCfg', FIRE)
  if (!fire) return
  for (const region of game.world.regions) {
    if (region.map !== home) continue
    for (const guest of region.near({ x: fire.initX, y: fire.initY }, SEATS)) {
      if (!(guest instanceof Player) || guest.isDead) continue
      const found = coins(WORTH, guest.lv)
      // others see what it is about
      guest.tell(ProtoId.S_182, { strValue: guest.id, strValue2: FAKE_ITEM.MONEY_BIND, intValue: found })
      if (guest.isBot) continue
      teach(guest, exp(WORTH, guest.lv))
      pay(guest, 'bindMoney', found)
    }
  }
}

// The campfire (篝火) in the city: in the evening players who sit near it gain experience and coins.
import { coins, exp } from '../../content/progression'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { FIRE, SEATS } from '../../src/world/map/mapIds'
import { addCoins, giveExp } from '../base/growth/character'
import { knownBots } from '../base/people/bots'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import type { Game } from '../Game'
import { freeSpotNear } from '../world/Bot'
import { type Cell, distance } from '../world/cells'
import { home } from '../world/maps'
import { Player } from '../world/Player'

const ACTIVITY = 'hd_gouhuo'
/** Seconds between two rewards, and the worth of each in minutes of hunting. */
const REWARD_SECONDS = 15
export const REWARD_MINUTES = 0.12

/** The seats of bots who spend the evening there, so that no player sits alone: cells relative to the fire. */
const BOT_SEATS = [
  [-5, -3],
  [4, -4],
  [-4, 3],
  [5, 4],
] as const
/** A street from which bots walk to the fire, relative to it. Players who sit there don't see it. */
const STREET = { x: 9, y: -14 }
/** The distance in cells from which on a bot that nobody sees is put into that street. */
const FAR = 20

/** Seconds since the last reward. */
const secondsPassed = new WeakMap<Game, number>()

export default feature({
  /** Outside the hours of the activity, clicking the fire shows when it is. */
  expects: ({ game }, npc) => (npc === FIRE && !runOf(game, ACTIVITY) ? 'f_talk' : undefined),

  everySecond(game) {
    if (!runOf(game, ACTIVITY)) return
    callBots(game)
    const passed = (secondsPassed.get(game) ?? 0) + 1
    secondsPassed.set(game, passed % REWARD_SECONDS)
    if (passed >= REWARD_SECONDS) rewardGuests(game)
  },
})

function placeOfFire(): Cell {
  const { initX: x = 0, initY: y = 0 } = findRow('NpcCfg', FIRE) ?? {}
  return { x, y }
}

/** Sends some bots of the city to the fire. */
function callBots(game: Game): void {
  const fire = placeOfFire()
  const botsInCity = knownBots(game).filter(({ role }) => role.map === home)
  for (const [i, [x, y]] of BOT_SEATS.entries()) {
    const bot = botsInCity[i]
    const region = bot?.region
    if (!bot || region?.map !== home || bot.helpedPlayer || bot.camp !== undefined) continue
    if (!bot.errand) {
      const seat = freeSpotNear(region, { x: fire.x + x, y: fire.y + y }, { x: 1, y: 1 })
      bot.errand = { isNeeded: () => runOf(game, ACTIVITY) !== undefined, goal: () => seat, isLeisure: true }
    }
    // a bot that nobody sees doesn't walk all the way
    if (!bot.watchers.size && distance(bot, fire) > FAR)
      region.put(bot, freeSpotNear(region, { x: fire.x + STREET.x, y: fire.y + STREET.y }, { x: 2, y: 2 }))
  }
}

function rewardGuests(game: Game): void {
  const fire = placeOfFire()
  for (const region of game.world.regions) {
    if (region.map !== home) continue
    for (const guest of region.near(fire, SEATS)) {
      if (!(guest instanceof Player) || guest.isDead) continue
      const reward = coins(REWARD_MINUTES, guest.lv)
      // everybody nearby sees these coins, also those of bots
      guest.tell(ProtoId.S_182, { id: guest.id, itemId: FAKE_ITEM.MONEY_BIND, count: reward })
      if (guest.isBot) continue
      giveExp(guest, exp(REWARD_MINUTES, guest.lv))
      addCoins(guest, 'bindMoney', reward)
    }
  }
}

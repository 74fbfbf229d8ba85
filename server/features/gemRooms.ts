// The gem rooms: who sits there, and how he is.
import { gemRooms, rooms } from '../../content/gemRooms'
import { ProtoId } from '../../protocol/ids'
import { feature } from '../feature'
import { monstersOn, returnsOf } from '../lairs'
import { Refusal } from '../Refusal'
import type { Region } from '../world/Region'
import { settle } from './monsters'

const keeperOf = (region: Region | undefined) => rooms.find(({ map }) => map === region?.map)?.keeper

function stateOf(region: Region) {
  const id = keeperOf(region)?.id ?? ''
  const keeper = monstersOn(region).find(one => one.row.id === id)
  // Both times are ms of the game's clock. Without an entry this is negative and reliveTime
  // becomes 1 second; 4200 ms left become 5.
  const back = (returnsOf(region).get(id) ?? 0) - region.game.now()
  return {
    monsterId: id,
    curHp: Math.ceil(keeper?.hp ?? 0),
    // one moment later he stands there
    reliveTime: keeper ? 0 : Math.max(1, Math.ceil(back / 1000)),
    guiShu: keeper?.owner?.fullName ?? '',
  }
}
/** What was told last, without the time: clients count by themselves. */
const told = new WeakMap<Region, string>()

export default feature({
  opened(region) {
    const keeper = keeperOf(region)
    const [x, y] = gemRooms.place.boss
    if (keeper)
      settle(region, {
        ...{ map: region.map, template: keeper.id, x, y },
        ...{ radius: 0, count: 1, back: gemRooms.back * 60 },
      })
  },
  second(game) {
    for (const { map } of rooms)
      for (const region of game.world.regions) {
        // Empty rooms are skipped and their last news stays as it was, so somebody who enters
        // while nothing changes gets the state by asking with C_180.
        if (region.map !== map || !region.players.size) continue
        const state = stateOf(region)
        // While the keeper is gone this stays the same from second to second; his return changes
        // the life in it, and so a message goes out.
        const news = `${state.curHp} ${state.guiShu}`
        if (told.get(region) === news) continue
        told.set(region, news)
        for (const player of region.players) player.send(ProtoId.S_180, state)
      }
  },
  requests: {
    [ProtoId.C_180]({ region }) {
      // Other maps have no keeper, and stateOf would answer with an empty id.
      if (!region || !keeperOf(region)) throw new Refusal('e_map')
      return stateOf(region)
    },
  },
})

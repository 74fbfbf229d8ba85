// The gem rooms (宝石密室): the state of their keepers.
import { gemRooms, rooms } from '../../../content/bosses/gemRooms'
import { ProtoId } from '../../../protocol/ids'
import { detectNews } from '../../base/again'
import { broadcast } from '../../base/broadcast'
import { monstersOn, returnsOf } from '../../base/fights/lairs'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'
import { settle } from '../../world/monsters'
import type { Region } from '../../world/Region'

const keeperOf = (region: Region | undefined) => rooms.find(({ map }) => map === region?.map)?.keeper

function stateOf(region: Region) {
  const id = keeperOf(region)?.id ?? ''
  const keeper = monstersOn(region).find(monster => monster.row.id === id)
  const back = (returnsOf(region)[id] ?? 0) - region.game.now()
  return {
    monsterId: id,
    curHp: Math.ceil(keeper?.hp ?? 0),
    // 0 would mean that he is alive; he respawns within the second
    reliveTime: keeper ? 0 : Math.max(1, Math.ceil(back / 1000)),
    guiShu: keeper?.owner?.fullName ?? '',
  }
}
const isNews = detectNews<Region>()

export default feature({
  mapOpened(region) {
    const keeper = keeperOf(region)
    const [x, y] = gemRooms.place.boss
    if (keeper)
      settle(region, {
        map: region.map,
        template: keeper.id,
        x,
        y,
        radius: 0,
        count: 1,
        back: gemRooms.back * 60,
      })
  },
  everySecond(game) {
    for (const { map } of rooms)
      for (const region of game.world.regions) {
        if (region.map !== map || !region.players.size) continue
        const state = stateOf(region)
        // clients count the time down by themselves
        if (!isNews(region, `${state.curHp} ${state.guiShu}`)) continue
        broadcast(region.players, ProtoId.S_180, state)
      }
  },
  requests: {
    /** The state of the keeper in the player's room. */
    [ProtoId.C_180]({ region }) {
      if (!region || !keeperOf(region)) throw new Refusal('e_map')
      return stateOf(region)
    },
  },
})

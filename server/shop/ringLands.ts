// The hunting grounds of the soul rings are for many levels: one arrives beside those of one's own.
import { placesIn, ringLands } from '../../content/cultivation/ringLands'
import { feature } from '../feature'
import { entrance } from '../world/maps'

export default feature({
  admits({ lv }, to) {
    const land = ringLands.find(({ map }) => map === to.map)
    const gate = entrance(to.map)
    // whoever was there comes back to where he stood
    if (!land || to.x !== gate.x || to.y !== gate.y) return undefined
    const own = placesIn(land).findLast(({ level }) => level <= lv)
    if (!own) return undefined
    const {
      at: [x, y],
      radius,
    } = own
    // at the side from which one would come
    return { ...to, x: x + Math.sign(gate.x - x) * radius, y: y + Math.sign(gate.y - y) * radius }
  },
})

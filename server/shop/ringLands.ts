// The hunting grounds of the soul rings (魂环) are for a wide range of levels: a player arrives next to monsters of his
// own.
import { ringLands, spotsIn } from '../../content/cultivation/ringLands'
import { feature } from '../feature'
import { entrance } from '../world/maps'

export default feature({
  admits({ lv }, to) {
    const land = ringLands.find(({ map }) => map === to.map)
    const gate = entrance(to.map)
    // only players who come through the gate: others return to the place where they were
    if (!land || to.x !== gate.x || to.y !== gate.y) return undefined
    const spot = spotsIn(land).findLast(({ level }) => level <= lv)
    if (!spot) return undefined
    const {
      at: [x, y],
      radius,
    } = spot
    // at the edge that is nearest to the gate
    return { ...to, x: x + Math.sign(gate.x - x) * radius, y: y + Math.sign(gate.y - y) * radius }
  },
})

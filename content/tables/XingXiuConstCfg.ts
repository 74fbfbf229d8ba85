// The parameters of the constellations (星宿).
import { EXCHANGE, GUARD } from '../cultivation/constellations'
import { params } from '../rows'
import constellations from '../tracks/constellations'

export default params('XingXiuConstCfg', {
  duihuanCount: EXCHANGE.times,
  exp: `${constellations.material.id},${EXCHANGE.pieces};${EXCHANGE.energy}`,
  baohuItemId: GUARD,
})

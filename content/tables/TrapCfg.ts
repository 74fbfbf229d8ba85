// The areas on the ground that skills leave behind, such as the mage's wall of fire (火墙).
import { rows } from '../rows'

export default rows('TrapCfg', { references: { buff: 'BuffCfg' } }, [
  {
    id: 'huoqiang',
    bottomEffectLoop: 110202,
    effectTime: 6_000,
    disType: 0,
    // a square that reaches one cell from its middle; it hits at most 12 enemies, the nearest first
    mainAttrScopePars: [[], ['yx'], [1, 0], [1], [12, 0]],
    hitTopEffect: [[1, 110203]],
    first: 500,
    every: 1_000,
    times: 6,
  },
])

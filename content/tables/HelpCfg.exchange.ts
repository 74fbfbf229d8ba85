// Where players find the seals for the exchange (古印兑宝).
import { SEAL } from '../activities/plans/exchange'
import { rows } from '../rows'
import { wayToAnyMonster } from '../world/helps'
import { help } from './HelpCfg'

export default rows('HelpCfg', { references: { showId: 'ItemCfg' } }, [
  help(SEAL, {
    desc: '“古印兑宝”期间，各处妖兽与首领身上可得。',
    getWay1: wayToAnyMonster,
  }),
])

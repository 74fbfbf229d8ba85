import { SEAL } from '../activities/exchange'
import { everywhere } from '../helps'
import { rows } from '../rows'

export default rows('HelpCfg', { points: { showId: 'ItemCfg' } }, [
  {
    id: SEAL,
    showId: SEAL,
    minLv: 1,
    maxLv: 999,
    desc: '“古印兑宝”期间，各处妖兽与首领身上可得。',
    getWay1: everywhere,
  },
])

import { SEAL } from '../activities/exchange'
import { rows } from '../rows'
import { way } from '../story/tell'

export default rows('HelpCfg', { points: { showId: 'ItemCfg' } }, [
  {
    id: SEAL,
    showId: SEAL,
    minLv: 1,
    maxLv: 999,
    desc: '“古印兑宝”期间，各处妖兽与首领身上可得。',
    getWay1: [['击败落霞原的妖兽', '前往'], [...way('gotofight', 'm1021', 72, 26)]],
  },
])

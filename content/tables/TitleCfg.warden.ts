// The title of players who can mute others (清言使者). It gives no strength.
import { WARDEN } from '../../src/social/menu/warden'
import { pictureOf, wardenTitle } from '../character/titles'
import { rows } from '../rows'
import { TITLE_HEIGHT } from './TitleCfg'

export default rows('TitleCfg', [
  {
    id: WARDEN,
    name: wardenTitle.name,
    magic: [],
    magicPars: [],
    titleType: 1,
    sortIndex: 120,
    resId: pictureOf(wardenTitle.id),
    th: TITLE_HEIGHT,
    desc: '守望言路，可令出言不逊者暂时禁言。',
    way: '由游戏管理员授予',
  },
])

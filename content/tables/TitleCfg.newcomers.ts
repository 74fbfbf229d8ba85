// The title that new characters show while they wear no other one (初出茅庐). They don't own it, and `statusShow` hides
// titles that the player doesn't own, so it never appears in the wardrobe.
import { newcomerTitle, pictureOf } from '../character/titles'
import { rows } from '../rows'
import { TITLE_HEIGHT } from './TitleCfg'

export default rows('TitleCfg', [
  {
    id: String(newcomerTitle.id),
    name: newcomerTitle.name,
    magic: [],
    magicPars: [],
    titleType: 1,
    statusShow: 1,
    sortIndex: 121,
    resId: pictureOf(newcomerTitle.id),
    th: TITLE_HEIGHT,
    desc: '初入玉境者的称呼。',
    way: '创建角色即有',
  },
])

// The title for owning all three sponsorships (幸运星).
import { luckyStar } from '../../src/shop/vip/rights'
import { memberTitle, pictureOf } from '../character/titles'
import { titleItem } from '../character/wardrobe'
import { toAttributes } from '../progression'
import { rows } from '../rows'

const [magic, magicPars] = toAttributes({ hp: 600, attack: 60, armour: 25 })

export default rows('TitleCfg', { references: { itemid: 'ItemCfg' } }, [
  {
    id: luckyStar,
    name: memberTitle.name,
    magic,
    magicPars,
    titleType: 1,
    sortIndex: 90,
    itemid: titleItem(memberTitle),
    resId: pictureOf(memberTitle.id),
    deed: ['luckyStar', 1],
    desc: '三大特权加身，福星高照。',
    way: '集齐星耀、钻石与王者特权',
  },
])

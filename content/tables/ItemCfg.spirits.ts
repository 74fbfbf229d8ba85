// The dust of spirits (器灵), and the looks of their heart.
import { DUST } from '../../src/cultivation/spirits/groups'
import { rows } from '../rows'
import heart from '../tracks/spiritHeart'
import { item } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(DUST, '灵尘', 'powder', {
    quality: 4,
    canUse: 0,
    // a single spirit of the highest level can turn into more than a thousand of them
    stack: 99_999,
    desc: '器灵散去后留下的微尘，可提升其他器灵。',
  }),
  // the heart at each level; never in a bag
  ...Array.from({ length: heart.steps }, (_, i) => {
    // its look changes every four levels
    const look = 1 + Math.floor(i / 4)
    return item(`${DUST}${i + 1}`, '器灵之心', `shining-heart_${look}`, {
      quality: Math.min(7, 1 + look),
      canUse: 0,
      desc: '十三道器灵同出此心，心强则灵盛。',
    })
  }),
])

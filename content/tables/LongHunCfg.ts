import { rows } from '../rows'
import dragonSoul from '../tracks/dragonSoul'

/** How a dragon comes into the sky, line by line; each takes five levels. */
const LEVELS = 5
const forms: [name: string, icon: string, words: string][] = [
  ['潜龙', 'dragon-orb', '潜龙在渊，龙魂初醒。'],
  ['见龙', 'sea-dragon', '见龙在田，头角峥嵘。'],
  ['惕龙', 'spiked-dragon-head', '终日乾乾，夕惕若厉。'],
  ['跃龙', 'dragon-spiral', '或跃在渊，待时而动。'],
  ['飞龙', 'dragon-head', '飞龙在天，万灵俯首。'],
  ['亢龙', 'double-dragon', '亢龙长吟，声动九霄。'],
]

export default rows(
  'LongHunCfg',
  { key: ['lv'], points: { needItem: 'ItemCfg' } },
  dragonSoul.rows(({ level: lv, gives, price, due }) => {
    const [name, icon, words] = forms[Math.max(0, Math.ceil(lv / LEVELS) - 1)] ?? ['', '', '']
    return { lv, name, icon, words, needLv: due, ...gives, ...(price && { needItem: price }) }
  }),
)

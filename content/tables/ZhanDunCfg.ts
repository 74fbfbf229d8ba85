// The stars of the battle shield (战盾), with the price of the next one.
import { rows } from '../rows'
import battleShield from '../tracks/battleShield'

/** Stars of a tier. */
const STARS = 10
const names = ['玄铁盾', '寒光盾', '赤炎盾', '蛟鳞盾', '雷纹盾', '金刚盾', '日月盾', '混元盾']
const icons = [
  'round-shield',
  'checked-shield',
  'fire-shield',
  'dragon-shield',
  'electrical-crescent',
  'templar-shield',
  'sun-priest',
  'magic-shield',
]
/** The chance in percent that the shield stops a hit completely, by its tier. */
const chance = (tier: number): number => Math.ceil(tier / 2)

export default rows(
  'ZhanDunCfg',
  { key: ['star'], references: { needItem: 'ItemCfg' } },
  battleShield.rows(({ level: star, gives, price, due }) => {
    const level = Math.max(1, Math.ceil(star / STARS))
    return {
      star,
      level,
      name: names[level - 1] ?? '',
      icon: icons[level - 1] ?? '',
      needLv: due,
      skill: '战魂化盾，受击时有几率完全挡下伤害。',
      showdata: star ? `${chance(level)}%` : '0%',
      ...(star && { immune: chance(level) }),
      ...gives,
      ...(price && { needItem: price }),
    }
  }),
)

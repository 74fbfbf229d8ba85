// The stars of the spirit treasure (灵宝), with the price of the next one.
import { rows } from '../rows'
import spiritTreasure from '../tracks/spiritTreasure'

/** Stars of a stage. */
const STARS = 10
const names = [
  '青莲灯',
  '赤铜铃',
  '寒冰镜',
  '玄龟印',
  '紫金锣',
  '焚天炉',
  '九曲珠',
  '太极图',
  '乾坤盏',
  '混沌塔',
]
const nameAt = (stage: number): string => names[Math.min(names.length, Math.max(1, stage)) - 1] ?? ''

export default rows(
  'LingBaoCfg',
  { key: ['star'], references: { needItem: 'ItemCfg' } },
  spiritTreasure.rows(({ level: star, gives, price, due }) => {
    const stage = Math.ceil(star / STARS)
    // the treasure changes its shape as soon as it has ten stars
    const shown = star && star % STARS === 0 ? stage + 1 : stage
    return {
      star,
      level: stage,
      needLv: due,
      currentPutOn: `本命灵宝：<color=#64ea1a>${nameAt(shown)}</color>`,
      nextPutOn:
        shown < names.length ? `圆满十星后化为<color=#64ea1a>${nameAt(Math.max(1, shown) + 1)}</color>` : '',
      ...gives,
      ...(price && { needItem: price }),
    }
  }),
)

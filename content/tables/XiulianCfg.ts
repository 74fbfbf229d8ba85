// The steps of cultivation (修炼): most cost spirit, every sixth is a breakthrough that costs pills.
import { rows } from '../rows'
import cultivation, { PHASE } from '../tracks/cultivation'

const digits = '一二三四五六七八九十'
/** The spirit that stands for one pill. Players get a point of spirit for each kill. */
const SPIRIT_PER_PILL = 25
/** The lowest price of a step in spirit. */
const LEAST_SPIRIT = 20

export default rows(
  'XiulianCfg',
  { key: ['lv'], references: { needItem: 'ItemCfg' } },
  cultivation.rows(({ level, gives, price, due }) => {
    const step = level % PHASE
    const [material, pieces] = price?.[0] ?? ['', 0]
    const isBreakthrough = step === PHASE - 1
    return {
      lv: level + 1,
      step,
      name: `${digits[Math.floor(level / PHASE)]}阶${step ? `${digits[step - 1]}重` : ''}`,
      needLq: isBreakthrough ? 0 : Math.max(LEAST_SPIRIT, pieces * SPIRIT_PER_PILL),
      needLv: due,
      magicAttr: gives.magic,
      magicAttrPars: gives.magicPars,
      ...(isBreakthrough &&
        material && { needItem: [[material, pieces * (cultivation.dearest ?? 1)]] as [string, number][] }),
    }
  }),
)

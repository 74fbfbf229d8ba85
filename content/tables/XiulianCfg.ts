import { rows } from '../rows'
import cultivation, { PHASE } from '../tracks/cultivation'

const digits = '一二三四五六七八九十'
/** Spirit comes with each kill: a step takes this many points for each piece that a breakthrough would. */
const KILLS = 25
const FIRST = 20

export default rows(
  'XiulianCfg',
  { key: ['lv'], references: { needItem: 'ItemCfg' } },
  cultivation.rows(({ level, gives, price, due }) => {
    const step = level % PHASE
    const [[material = '', pieces = 0] = []] = price ?? []
    const isBreakthrough = step === PHASE - 1
    return {
      lv: level + 1,
      step,
      name: `${digits[Math.floor(level / PHASE)]}阶${step ? `${digits[step - 1]}重` : ''}`,
      needLq: isBreakthrough ? 0 : Math.max(FIRST, pieces * KILLS),
      needLv: due,
      magicAttr: gives.magic,
      magicAttrPars: gives.magicPars,
      ...(isBreakthrough &&
        material && { needItem: [[material, pieces * (cultivation.dearest ?? 1)]] as [string, number][] }),
    }
  }),
)

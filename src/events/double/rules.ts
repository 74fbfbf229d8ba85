// The double festival, as both sides know it.

/** The activities of its hall. */
export const STOCKINGS = 'sd_dongwa'
export const BOSSES = 'sd_shouling'
export const OPENINGS = 'sd_kaiwa'
export const EXCHANGE = 'kf_zzdh'
export const OFFERS = 'sd_tehui'
export const WELFARE = 'sd_jiefeng'
export const REBATE = 'sd_fanli'
export const RANKING = 'sd_paihang'

/** How many can be drawn at once. */
export const draws = [1, 10, 100] as const
/** Results that the page keeps. */
export const SHOWN = 10

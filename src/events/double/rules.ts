// The ids and numbers of the double festival that client and server share.

/** The ids of its activities. */
export const STOCKINGS = 'sd_dongwa'
export const BOSSES = 'sd_shouling'
export const OPENINGS = 'sd_kaiwa'
export const EXCHANGE = 'kf_zzdh'
export const OFFERS = 'sd_tehui'
export const WELFARE = 'sd_jiefeng'
export const REBATE = 'sd_fanli'
export const RANKING = 'sd_paihang'

/** The numbers of draws that a player can make at once. */
export const drawCounts = [1, 10, 100] as const
/** The number of latest results on the page. */
export const RESULTS_SHOWN = 10

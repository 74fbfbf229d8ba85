// The ids and numbers of the double festival that client and server share.

// ---- the ids of the activities ----

/** Monsters drop stockings (冬礼满袜). */
export const STOCKINGS = 'sd_dongwa'
/** Bosses drop more stockings (瑞雪诛魔). */
export const BOSSES = 'sd_shouling'
/** Rewards for opened stockings (开袜有礼). */
export const OPENINGS = 'sd_kaiwa'
/** The exchange of bells and other items (至尊兑换). */
export const EXCHANGE = 'kf_zzdh'
/** Stockings for sale (双旦特惠). */
export const OFFERS = 'sd_tehui'
/** Sealed boxes (福利解封). */
export const WELFARE = 'sd_jiefeng'
/** Draws for recharges, which give back charms (充值返利). */
export const REBATE = 'sd_fanli'
/** The ranking by recharges (充值排行). */
export const RANKING = 'sd_paihang'

/** The numbers of draws that a player can make at once. */
export const drawCounts = [1, 10, 100] as const
/** The number of latest results on the page. */
export const RESULTS_SHOWN = 10

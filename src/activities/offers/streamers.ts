/** The id of the surprise offer that streamers get without a recharge. */
export const FOR_STREAMERS = '13001'
/** The item with which they pay for it. */
export const VOUCHER = '271607'

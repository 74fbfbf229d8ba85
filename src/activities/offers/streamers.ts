/** The surprise offer that streamers get without a recharge, and the voucher for it. */
export const FOR_STREAMERS = '13001'
export const VOUCHER = '271607'

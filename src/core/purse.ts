import { ATT } from '../config/ATT'

const coins = [ATT.attr_money, ATT.attr_bind_money, ATT.attr_gold, ATT.attr_bind_gold]

/** Whether the changes that `ATTR_CHANGE` tells have to do with the player's money. */
export const isOfPurse = (changes: object): boolean => coins.some(coin => coin in changes)

import { ATT } from '../config/ATT'

/** The attributes that hold the player's money. */
const CURRENCIES = [ATT.attr_money, ATT.attr_bind_money, ATT.attr_gold, ATT.attr_bind_gold]

/** Whether the changes of an `ATTR_CHANGE` event include the player's money. */
export const includesMoney = (changes: object): boolean => CURRENCIES.some(currency => currency in changes)

import { all, type Id } from '../../core/rowQueries'
import { isListed } from './rules'
import type { Offer } from './tables'

/** The offers of a kind that the table still lists on a day of the server. */
export const getHBRecycleByType = (type: Id, openDay: number): Offer[] =>
  all('HBRecycleCfg', { type }).filter(offer => isListed(offer, openDay))

import { all, type Id } from '../../core/rowQueries'
import { isListed } from './rules'
import type { Offer } from './tables'

export const getHBRecycleByType = (type: Id, openDay: number): Offer[] =>
  all('HBRecycleCfg', { type }).filter(offer => isListed(offer, openDay))

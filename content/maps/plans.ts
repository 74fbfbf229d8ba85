import { m1011 } from './m1011'
import { m1021 } from './m1021'

export const plans = [m1011, m1021]

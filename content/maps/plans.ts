import { m201 } from './m201'
import { m1011 } from './m1011'
import { m1021 } from './m1021'
import { m3011 } from './m3011'

export const plans = [m1011, m1021, m3011, m201]

// The plans of all maps that have been drawn.
import { m201 } from './m201'
import { m1011 } from './m1011'
import { m1021 } from './m1021'
import { m1031 } from './m1031'
import { m1051 } from './m1051'
import { m1061 } from './m1061'
import { m1071 } from './m1071'
import { m1081 } from './m1081'
import { m1101 } from './m1101'
import { m1111 } from './m1111'
import { m1121 } from './m1121'
import { m1131 } from './m1131'
import { m1261 } from './m1261'
import { m2601 } from './m2601'
import { m3011 } from './m3011'

export const plans = [
  m1011,
  m1021,
  m1031,
  m1051,
  m1061,
  m1071,
  m1081,
  m1101,
  m1111,
  m1121,
  m1131,
  m1261,
  m2601,
  m3011,
  m201,
]

import { test } from 'vitest'
import { byThumb, phone } from './play'
import { goTheRoad } from './road'

test('the whole road on a phone: into the world, a fight, death, and back where one was', () =>
  goTheRoad(phone, byThumb))

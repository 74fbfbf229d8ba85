import { test } from 'vitest'
import { byThumb, phone } from './play'
import { playThrough } from './playthrough'

test('a playthrough on a phone: login, walking, a fight, death, and a new login', () =>
  playThrough(phone, byThumb))

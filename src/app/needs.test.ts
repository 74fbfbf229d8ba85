import rooms from 'virtual:features'
import slots from 'virtual:needs'
import { expect, onTestFinished, test } from 'vitest'
import { features } from '../core/features'
import { unfilledCalls } from '../engine/needs'

/**
 * Slots that no room fills: `app` is filled by start.ts, and the other one belongs to a contest that isn't open yet.
 */
const exceptions = ['app', 'lingtuzhengduoTrack']

test('each call to a later room is filled in by that room', async () => {
  onTestFinished(() => features.reset())
  for (const [, load] of rooms) features.add(...(await load()).default)
  const open = Object.entries(slots).flatMap(([name, slot]) =>
    unfilledCalls(slot).map(call => `${name}.${call}`),
  )
  expect(open.filter(call => !exceptions.includes(call.split('.')[0] ?? ''))).toEqual([])
})

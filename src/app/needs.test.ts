import rooms from 'virtual:features'
import slots from 'virtual:needs'
import { expect, onTestFinished, test } from 'vitest'
import { features } from '../core/features'
import { unfilledCalls } from '../engine/needs'

/** Slots without a room: start.ts fills `app`, and the other one belongs to a contest that doesn't exist yet. */
const exceptions = ['app', 'lingtuzhengduoTrack']

test('each call to a later room is filled in by that room', async () => {
  onTestFinished(() => features.reset())
  for (const [, load] of rooms) features.add(...(await load()).default)
  const unfilled = Object.entries(slots).flatMap(([name, slot]) =>
    unfilledCalls(slot).map(call => `${name}.${call}`),
  )
  expect(unfilled.filter(call => !exceptions.includes(call.split('.')[0] ?? ''))).toEqual([])
})

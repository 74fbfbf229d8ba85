import rooms from 'virtual:features'
import slots from 'virtual:needs'
import { expect, onTestFinished, test } from 'vitest'
import { features } from '../core/features'
import { openCalls } from '../engine/needs'

/** Filled as the page begins, and a contest on a map that nobody enters yet. */
const others = ['app', 'lingtuzhengduoTrack']

test('whatever a room asks of those above it has somebody who answers', async () => {
  onTestFinished(() => features.reset())
  for (const [, load] of rooms) features.add(...(await load()).default)
  const open = Object.entries(slots).flatMap(([name, slot]) => openCalls(slot).map(call => `${name}.${call}`))
  expect(open.filter(call => !others.includes(call.split('.')[0] ?? ''))).toEqual([])
})

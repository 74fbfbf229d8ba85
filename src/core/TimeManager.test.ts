import { afterEach, expect, test, vi } from 'vitest'
import { loop } from '../engine/loop'
import { TimeManager } from './TimeManager'

afterEach(() => TimeManager.destroyInstance())

/** Lets seconds pass in frames of 0.1 seconds. */
const pass = (seconds: number) => {
  for (let i = 0; i < Math.round(seconds * 10); i++) TimeManager.instance.onFrame(0.1)
}

test('calls a repeating timer once per period, first after one period', () => {
  const args: string[] = []
  TimeManager.doLoop(arg => args.push(arg), 1, 'tick')
  pass(0.9)
  expect(args).toEqual([])
  pass(0.1)
  expect(args).toEqual(['tick'])
  pass(2.5)
  expect(args).toHaveLength(3)
})

test('keeps the period over uneven frames', () => {
  let calls = 0
  TimeManager.doLoop(() => calls++, 1)
  for (let i = 0; i < 100; i++) TimeManager.instance.onFrame(0.7)
  expect(calls).toBe(70)
})

test('starts a timer that was made during a frame in the next one', () => {
  const order: string[] = []
  TimeManager.doOnce(() => {
    order.push('outer')
    TimeManager.doOnce(() => order.push('inner'), 0)
  }, 0.1)
  TimeManager.instance.onFrame(0.2)
  expect(order).toEqual(['outer'])
  TimeManager.instance.onFrame(0.01)
  expect(order).toEqual(['outer', 'inner'])
  pass(1)
  expect(order).toHaveLength(2)
})

test('lets callbacks clear their own timer and others', () => {
  let calls = 0
  const repeating = TimeManager.doLoop(() => {
    if (++calls === 3) TimeManager.clearTimer(repeating)
    TimeManager.clearTimer(other)
  }, 0.1)
  const other = TimeManager.doOnce(() => expect.unreachable(), 0.1)
  pass(1)
  expect(calls).toBe(3)
})

test('ignores ids of finished or unknown timers, and never reuses an id', () => {
  let calls = 0
  const finished = TimeManager.doOnce(() => calls++, 0.1)
  pass(0.2)
  TimeManager.doOnce(() => calls++, 0.1)
  for (const id of [0, -1, undefined, null, finished]) TimeManager.clearTimer(id)
  pass(0.2)
  expect(calls).toBe(2)
})

test("stops all timers with the service, and doesn't reuse their ids", () => {
  const old = TimeManager.doLoop(() => expect.unreachable(), 0.1)
  TimeManager.destroyInstance()
  expect(TimeManager.doOnce(() => {}, 1)).toBeGreaterThan(old)
  pass(1)
})

test("doesn't count a long frame for timers that were made in it", () => {
  let calls = 0
  let timerId = 0
  // in the first frame a timer is made, and then the frame's time is counted
  const endMaking = loop.onDraw(() => (timerId ||= TimeManager.doOnce(() => calls++, 0.1)))
  const endCounting = loop.onDraw(() => TimeManager.instance.onFrame(loop.passed))
  loop.step(0.25)
  expect(calls).toBe(0)
  loop.step(0.11)
  expect(calls).toBe(1)
  endMaking()
  endCounting()
})

test('gives a timer its whole time if it starts at the end of a long sleep', () => {
  let now = 0
  const endCounting = loop.onDraw(() => TimeManager.instance.onFrame(loop.passed))
  loop.run({ now: () => now, next: () => () => {} })
  let calls = 0
  // the device has slept for a minute without a frame
  now = 60_000
  TimeManager.doOnce(() => calls++, 5)
  for (const time of [60_010, 64_990]) {
    now = time
    loop.tick()
  }
  expect(calls).toBe(0)
  now = 65_001
  loop.tick()
  expect(calls).toBe(1)
  loop.stop()
  endCounting()
})

test('gives the page time to handle answers that arrived while it was frozen', () => {
  const onFirstMissing = vi.fn()
  const onSecondMissing = vi.fn()
  const firstTimer = TimeManager.doUnanswered(onFirstMissing, 5)
  TimeManager.doUnanswered(onSecondMissing, 5)
  // a minute without a frame counts as one second
  TimeManager.instance.onFrame(60)
  expect(onFirstMissing).not.toHaveBeenCalled()
  expect(onSecondMissing).not.toHaveBeenCalled()
  // the first answer is there
  TimeManager.clearTimer(firstTimer)
  pass(4.1)
  expect(onFirstMissing).not.toHaveBeenCalled()
  expect(onSecondMissing).toHaveBeenCalledOnce()
})

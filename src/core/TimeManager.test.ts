import { afterEach, expect, test } from 'vitest'
import { loop } from '../engine/loop'
import { TimeManager } from './TimeManager'

afterEach(() => TimeManager.destroyInstance())

const frames = (seconds: number, dt = 0.1) => {
  for (let i = 0; i < Math.round(seconds / dt); i++) TimeManager.instance.onFrame(dt)
}

test('calls a repeating timer once per period, first after one period', () => {
  const args: string[] = []
  TimeManager.doLoop(arg => args.push(arg), 1, 'tick')
  frames(0.9)
  expect(args).toEqual([])
  frames(0.1)
  expect(args).toEqual(['tick'])
  frames(2.5)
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
  frames(1)
  expect(order).toHaveLength(2)
})

test('lets callbacks clear their own timer and others', () => {
  let calls = 0
  const loop = TimeManager.doLoop(() => {
    if (++calls === 3) TimeManager.clearTimer(loop)
    TimeManager.clearTimer(other)
  }, 0.1)
  const other = TimeManager.doOnce(() => expect.unreachable(), 0.1)
  frames(1)
  expect(calls).toBe(3)
})

test('ignores ids of finished or unknown timers, and never reuses an id', () => {
  let calls = 0
  const spent = TimeManager.doOnce(() => calls++, 0.1)
  frames(0.2)
  TimeManager.doOnce(() => calls++, 0.1)
  for (const id of [0, -1, undefined, null, spent, spent]) TimeManager.clearTimer(id)
  frames(0.2)
  expect(calls).toBe(2)
})

test("stops all timers with the service, and doesn't reuse their ids", () => {
  const old = TimeManager.doLoop(() => expect.unreachable(), 0.1)
  TimeManager.destroyInstance()
  expect(TimeManager.doOnce(() => {}, 1)).toBeGreaterThan(old)
  frames(1)
})

test("doesn't count a long frame for timers that were made in it", () => {
  let calls = 0
  let timerId = 0
  const making = loop.onDraw(() => (timerId ||= TimeManager.doOnce(() => calls++, 0.1)))
  const counting = loop.onDraw(() => TimeManager.instance.onFrame(loop.passed))
  loop.step(0.25)
  expect(calls).toBe(0)
  loop.step(0.11)
  expect(calls).toBe(1)
  making()
  counting()
})

test('gives a timer its whole time if it starts at the end of a long sleep', () => {
  let now = 0
  const wake = loop.onDraw(() => TimeManager.instance.onFrame(loop.passed))
  loop.run({ now: () => now, next: () => () => {} })
  let calls = 0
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
  wake()
})

test('handles answers that arrived while the page was frozen before counting them as missing', () => {
  let [calls, silent] = [0, 0]
  const answered = TimeManager.doUnanswered(() => calls++, 5)
  TimeManager.doUnanswered(() => silent++, 5)
  TimeManager.instance.onFrame(60)
  expect([calls, silent]).toEqual([0, 0])
  TimeManager.clearTimer(answered)
  frames(4.1)
  expect([calls, silent]).toEqual([0, 1])
})

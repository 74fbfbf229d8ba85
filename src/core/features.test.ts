import { afterEach, expect, test, vi } from 'vitest'
import { ProtoId } from '../../protocol/ids'
import { emptySlots, fill, need, notes } from '../engine/needs'
import type { SelfData } from '../world/player/SelfData'
import { EventUtils } from './EventUtils'
import { features } from './features'
import { GameAPI } from './GameAPI'

afterEach(() => {
  features.reset()
  emptySlots()
  GameAPI.selfData = null
})

test('answers neutrally until a feature fills the slot, and again after the feature has ended', () => {
  vi.spyOn(notes, 'write').mockReturnValue()
  class Mails {
    static title = () => '邮件'
  }
  const slot = need('social', { unread: () => 0, title: () => '' })
  expect(slot.unread()).toBe(0)
  expect(slot.title()).toBe('')
  // an object and a class, which each have one of the calls
  features.add({ fills: [fill(slot, { unread: () => 3 }), fill(slot, Mails)] })
  expect(slot.unread()).toBe(3)
  expect(slot.title()).toBe('邮件')
  expect(() => features.add({ fills: [fill(slot, { title: () => '' })] })).toThrow(
    '"title" is filled already',
  )
  features.reset()
  expect(slot.unread()).toBe(0)
})

test('allows only one feature per message and command', () => {
  features.add({ messages: { [ProtoId.S_27]() {} }, commands: { open() {} } })
  expect(() => features.add({ results: { [ProtoId.S_27]() {} } })).toThrow('27')
  expect(() => features.add({ commands: { open() {} } })).toThrow('open')
})

test('runs the missed login steps of a feature that is loaded late', () => {
  const log: string[] = []
  const self = { id: 'me' } as unknown as SelfData
  GameAPI.selfData = self
  features.add({ prepared: () => log.push('early prepared'), ready: () => log.push('early ready') })
  features.runStep('prepared', {} as never, self)
  features.runStep('loggedIn')
  features.runStep('newDay')
  features.add({
    keeps: () => ({ honour: 7 }),
    prepared: (_message, { honour }) => log.push(`late prepared ${honour}`),
    loggedIn: () => log.push('late in'),
    newDay: () => log.push('late day'),
    ready: () => log.push('late ready'),
  })
  // the new day isn't a step of the login
  expect(log).toEqual(['early prepared', 'late prepared 7', 'late in'])
  features.runStep('ready')
  expect(log.slice(3)).toEqual(['early ready', 'late ready'])
})

test('keeps messages in order until all features are loaded', () => {
  const log: number[] = []
  features.expectMore()
  for (const value of [1, 2]) features.whenLoaded(() => log.push(value))
  expect(log).toEqual([])
  features.noteAllLoaded()
  features.whenLoaded(() => log.push(3))
  expect(log).toEqual([1, 2, 3])
})

test('removes the listeners of features with them', () => {
  const heard = vi.fn()
  features.add({ events: { DAY_UPDATE: heard } })
  EventUtils.instance.emit('DAY_UPDATE')
  features.reset()
  EventUtils.instance.emit('DAY_UPDATE')
  expect(heard).toHaveBeenCalledTimes(1)
})

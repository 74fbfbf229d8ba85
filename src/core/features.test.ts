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

test('a slot answers neutrally until a feature fills it, and again when that is gone', () => {
  vi.spyOn(notes, 'write').mockReturnValue()
  class Mails {
    count = 3
    unread(): number {
      return this.count
    }
    static title = () => '邮件'
  }
  const slot = need('social', { unread: () => 0, title: () => '' })
  expect([slot.unread(), slot.title()]).toEqual([0, ''])
  features.add({ fills: [fill(slot, { unread: () => new Mails().unread() }), fill(slot, Mails as never)] })
  expect([slot.unread(), slot.title()]).toEqual([3, '邮件'])
  expect(() => features.add({ fills: [fill(slot, { title: () => '' })] })).toThrow(
    '"title" is filled already',
  )
  features.reset()
  expect(slot.unread()).toBe(0)
})

test('one feature answers to a message or a word', () => {
  features.add({ messages: { [ProtoId.S_27]() {} }, commands: { open() {} } })
  expect(() => features.add({ results: { [ProtoId.S_27]() {} } })).toThrow('27')
  expect(() => features.add({ commands: { open() {} } })).toThrow('open')
})

test('a feature that comes late takes the steps that it missed, and only those', () => {
  const log: string[] = []
  const self = { id: 'me' } as unknown as SelfData
  GameAPI.selfData = self
  features.add({ prepared: () => log.push('early prepared'), ready: () => log.push('early ready') })
  features.tell('prepared', {} as never, self)
  features.tell('loggedIn')
  features.tell('newDay')
  features.add({
    keeps: () => ({ honour: 7 }),
    prepared: (_message, { honour }) => log.push(`late prepared ${honour}`),
    loggedIn: () => log.push('late in'),
    newDay: () => log.push('late day'),
    ready: () => log.push('late ready'),
  })
  expect(log).toEqual(['early prepared', 'late prepared 7', 'late in'])
  features.tell('ready')
  expect(log.slice(3)).toEqual(['early ready', 'late ready'])
})

test('what nobody hears waits for the features that are still to come, in its order', () => {
  const log: number[] = []
  features.expectMore()
  for (const value of [1, 2]) features.whenAll(() => log.push(value))
  expect(log).toEqual([])
  features.allCame()
  features.whenAll(() => log.push(3))
  expect(log).toEqual([1, 2, 3])
})

test('listeners of features end with them', () => {
  const heard = vi.fn()
  features.add({ events: { DAY_UPDATE: heard } })
  EventUtils.instance.emit('DAY_UPDATE')
  features.reset()
  EventUtils.instance.emit('DAY_UPDATE')
  expect(heard).toHaveBeenCalledTimes(1)
})

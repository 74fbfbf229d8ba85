import { expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { FriendType } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { hear, useFeatures } from '../../core/features.fixture'
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { useWorld } from '../../world/map/world.fixture'
import friends from '../friends/feature'
import teams from './feature'
import { listOf, team } from './team'

useFeatures(friends, teams)
useWorld()

test('over a broken line nobody waits for an answer who may be gone; the server tells who still does', () => {
  const invite = (chrId: string) => hear(ProtoId.S_417, { chrId, name: chrId, lv: 20 })
  const waiting = () => listOf(team.invitations).map(({ id }) => id)
  invite('ann')
  invite('bob')
  expect(waiting()).toEqual(['ann', 'bob'])
  EventUtils.instance.emit(EventType.LINE_MENDING, true)
  invite('bob')
  EventUtils.instance.emit(EventType.LINE_MENDING, false)
  expect(waiting()).toEqual(['bob'])
})

test('strangers join by themselves, but nobody who has killed the player', () => {
  const send = vi.spyOn(NetAPI, 'sendMsg').mockImplementation(() => {})
  hear(ProtoId.S_439, { list: [{ type: FriendType.MyEnemy, list: [{ id: 'foe' }] }] })
  for (const id of ['foe', 'ann']) hear(ProtoId.S_427, { id, name: id, lv: 90 })
  expect(send.mock.calls).toEqual([[ProtoId.C_420, { id: 'ann', type: 1 }]])
  expect(listOf(team.applications).map(({ id }) => id)).toEqual(['foe'])
})

test('who hands over his team has no more applications to answer', () => {
  vi.spyOn(UserConfigManager, 'getConfigVal').mockReturnValue(0)
  const lead = (leader: string) =>
    hear(ProtoId.S_416, { list: ['me', 'bob'].map(id => ({ id, teamLead: id === leader ? 0 : 1 })) })
  team.clear()
  lead('me')
  hear(ProtoId.S_427, { id: 'ann', name: 'ann', lv: 90 })
  lead('me')
  expect(team.applications.size()).toBe(1)
  lead('bob')
  expect(team.applications.size()).toBe(0)
})

import { expect, test, vi } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { FriendType } from '../../config/enums'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { receive, useFeatures } from '../../core/features.fixture'
import { NetAPI } from '../../core/net/NetAPI'
import { presence } from '../../core/presence'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { useWorld } from '../../world/map/world.fixture'
import { ACCEPT } from '../friends/contacts'
import friends from '../friends/feature'
import teams from './feature'
import { listOf, team } from './team'

useFeatures(friends, teams)
useWorld()

test('removes open invitations after a lost connection, except those that the server sends again', () => {
  const invite = (chrId: string) => receive(ProtoId.S_417, { chrId, name: chrId, lv: 20 })
  const waiting = () => listOf(team.invitations).map(({ id }) => id)
  invite('ann')
  invite('bob')
  expect(waiting()).toEqual(['ann', 'bob'])
  EventUtils.instance.emit(EventType.LINE_MENDING, true)
  invite('bob')
  EventUtils.instance.emit(EventType.LINE_MENDING, false)
  expect(waiting()).toEqual(['bob'])
})

test('accepts friends automatically, strangers only while the player is active, and enemies never', () => {
  const send = vi.spyOn(NetAPI, 'sendMsg').mockImplementation(() => {})
  const isAway = vi.spyOn(presence, 'isAway').mockReturnValue(false)
  receive(ProtoId.S_439, {
    list: [
      { type: FriendType.MyEnemy, list: [{ id: 'foe' }] },
      { type: FriendType.MyFriend, list: [{ id: 'friend' }] },
    ],
  })
  const apply = (id: string) => receive(ProtoId.S_427, { id, name: id, lv: 90 })
  for (const id of ['foe', 'ann']) apply(id)
  isAway.mockReturnValue(true)
  for (const id of ['bob', 'friend']) apply(id)
  expect(send.mock.calls).toEqual(['ann', 'friend'].map(id => [ProtoId.C_420, { id, type: ACCEPT }]))
  expect(listOf(team.applications).map(({ id }) => id)).toEqual(['foe', 'bob'])
})

test('removes the applications when the player hands over his team', () => {
  // applications aren't accepted automatically
  vi.spyOn(UserConfigManager, 'getConfigVal').mockReturnValue(0)
  // the leader is the member whose `teamLead` is 0
  const lead = (leader: string) =>
    receive(ProtoId.S_416, { list: ['me', 'bob'].map(id => ({ id, teamLead: id === leader ? 0 : 1 })) })
  team.clear()
  lead('me')
  receive(ProtoId.S_427, { id: 'ann', name: 'ann', lv: 90 })
  // the same members are sent again after every change of their life
  lead('me')
  expect(team.applications.size()).toBe(1)
  lead('bob')
  expect(team.applications.size()).toBe(0)
})

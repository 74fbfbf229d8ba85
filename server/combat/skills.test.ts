import { expect, test } from 'vitest'
import { findRow, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { setLevel } from '../base/growth/character'
import { startServer } from '../client.fixture'
import { isPassive } from '../world/blowEffects'
import { giveSkill } from './skills'

/** The id of a skill without the three digits of its level. */
const baseId = (id: string): string => id.slice(0, -3)

/** The type of a slot on the quick bar that holds a skill. */
const SLOT_OF_SKILL = 2

test('a skill that was learned by a level is marked as new until it has been on the quick bar', async () => {
  const { server, connect, join } = await startServer()
  const { client, player } = await join('ann')
  setLevel(player, 60)
  const newSkills = Object.entries(player.role.skills ?? {}).flatMap(([id, { isNew }]) => (isNew ? id : []))
  expect(newSkills.length).toBeGreaterThan(2)
  const [placed = '', ...waiting] = newSkills
  client.send(ProtoId.C_513, { list: [{ type: SLOT_OF_SKILL, index: 1, id: placed }] })
  // the server has saved the quick bar once it answers a later request
  await client.result(ProtoId.C_41)
  server.game.leave(player)

  const newConnection = await connect()
  await newConnection.ask(ProtoId.C_1, { accountId: 'ann', serverId: 's1' })
  newConnection.send(ProtoId.C_2, { id: client.id })
  const { skillList } = await newConnection.next(ProtoId.S_3)
  expect(skillList.flatMap(({ id, isNew }) => (isNew ? baseId(id) : []))).toEqual(waiting)
})

test('a player who levels up right after learning a skill is informed of his new maximum life', async () => {
  const { join } = await startServer()
  const { client, player } = await join('ann')
  const [skill = ''] = Object.keys(player.role.skills ?? {})
  await client.quiet()
  giveSkill(player, Number(skill))
  setLevel(player, player.lv + 1)
  const { list } = await client.next(ProtoId.S_603)
  while (!list.some(({ att }) => att === ATT.net_maxhp)) list.push(...(await client.next(ProtoId.S_603)).list)
  const change = list.find(({ att }) => att === ATT.net_maxhp)
  expect(change?.text).toBe(String(player.force.maxHp))
})

test('skills and levels of a newer version are kept, but not sent to the client', async () => {
  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  const [known = ''] = Object.keys(player?.role.skills ?? {})
  const unknown = '999999'
  const skills = { [known]: { lv: 900, exp: 7 }, [unknown]: { lv: 3, exp: 5 } }
  if (player) player.role.skills = { ...player.role.skills, ...skills }
  const skillList = player && server.game.gather('prepare', player).skillList
  const knownSkills = skillList?.filter(({ id }) => id?.startsWith(known)) ?? []
  expect(knownSkills).toHaveLength(1)
  expect(findRow('SkillCfg', knownSkills[0]?.id ?? '')).toBeDefined()
  expect(skillList?.some(({ id }) => id?.startsWith(unknown))).toBe(false)
  expect(player?.role.skills).toMatchObject(skills)
})

test('the player’s attributes contain the special effects of his skills as shares', async () => {
  const { connect, join, server } = await startServer()
  const { client, player } = await join('ann')
  expect(player.blowEffects.drain).toBeUndefined()
  const drains = table('SkillCfg').find(skill => isPassive(skill) && skill.drain)
  if (!drains?.drain) throw new Error('no passive skill drains life')
  await client.quiet()
  giveSkill(player, drains.id, drains.lv)
  const share = String(drains.drain / 100)
  expect((await client.next(ProtoId.S_603)).list).toContainEqual({ att: ATT.xiHpJiLv, text: share })
  server.game.leave(player)

  const newConnection = await connect()
  await newConnection.ask(ProtoId.C_1, { accountId: 'ann', serverId: 's1' })
  newConnection.send(ProtoId.C_2, { id: client.id })
  expect((await newConnection.next(ProtoId.S_3)).playerAttribute?.xiHpRate).toBe(drains.drain / 100)
})

import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ChatSend } from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { CHANNEL_TAG } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { Node } from '../../engine/Node'
import { MsgManager } from '../../ui/notices/MsgManager'
import { step } from '../../world/figures/entities.fixture'
import { useWorld } from '../../world/map/world.fixture'
import { ChatManager } from './ChatManager'
import { Composer } from './Composer'

const { WORLD, GROUP, GUILD, PRIVATE, ALL, CURRENT } = CHANNEL_TAG
const bob = { id: 'bob', name: 's1.bob', serverId: 's1' }

useWorld()
let input: { text: string }
let notices: string[]
let sent: Partial<ChatSend>[]
let answer: ((reply: unknown, result: number) => void) | undefined
beforeEach(() => {
  input = { text: '' }
  notices = []
  sent = []
  vi.spyOn(MsgManager, 'showErrorText').mockImplementation(text => void notices.push(text))
  vi.spyOn(ChatManager, 'sendChat').mockImplementation((body, callback) => {
    if (body) sent.push(body)
    answer = callback
  })
})
afterEach(() => vi.restoreAllMocks())
const write = (channel = WORLD, writer: 'mobilechat' | 'lualocal' = 'mobilechat') =>
  new Composer(new Node('chat'), input, writer, channel)
const send = (composer: Composer, text: string) => {
  input.text = text
  composer.send()
}

test('uses another word for guilds on the desktop', () => {
  send(write(GUILD, 'lualocal'), '一')
  expect(notices).toEqual(['您尚未加入行会！'])
})

test.each([
  [WORLD, '  ', '消息不能为空！'],
  [WORLD, '一'.repeat(31), '消息内容超过了30个字符'],
  [GUILD, '一', '您尚未加入帮会！'],
  [GROUP, '一', '您尚未加入队伍！'],
  [PRIVATE, '一', '您还没有选择私聊对象！'],
])('refuses in channel %i the text "%s"', (channel, text, notice) => {
  send(write(channel), text)
  expect(notices).toEqual([notice])
  expect(sent).toEqual([])
  expect(input.text).toEqual(text)
})

test.each([
  [WORLD, 5],
  [CURRENT, 3],
])('allows the next line in channel %i only after a pause', (channel, seconds) => {
  const composer = write(channel)
  send(composer, ` ${'一'.repeat(30)} `)
  expect(sent).toEqual([{ type: channel, msg: '一'.repeat(30) }])
  expect(input.text).toBe('')
  answer?.(null, 0)
  step(seconds * 1000 - 200)
  send(composer, '二')
  composer.sendThing('1', 'i1')
  expect(notices).toEqual(Array(2).fill('发送消息过于频繁！'))
  step(400)
  send(composer, '二')
  expect(sent).toHaveLength(2)
  // a missing answer doesn't block further lines
  step(10_200)
  send(composer, '三')
  expect(sent).toHaveLength(3)
})

test('restores a text after a lost connection, unless the player has typed another one', () => {
  const composer = write()
  send(composer, '一')
  answer?.(undefined, NetAPI.LOST)
  expect(input.text).toBe('一')
  step(10_200)
  composer.send()
  input.text = '二'
  answer?.(undefined, NetAPI.LOST)
  expect(input.text).toBe('二')
  // the text is restored only in its own channel
  step(10_200)
  composer.send()
  composer.turnTo(GROUP)
  answer?.(undefined, NetAPI.LOST)
  expect(input.text).toBe('')
  composer.turnTo(WORLD)
  expect(input.text).toBe('二')
})

test('refuses a sixth emote in a line', () => {
  const composer = write()
  for (let i = 1; i <= 6; i++) composer.addEmote(i)
  expect(input.text).toBe('/01/02/03/04/05')
  expect(notices).toEqual(['超出表情最大个数'])
  composer.send()
  composer.addEmote(55)
  expect(input.text).toBe('/55')
})

test("sends the player's place only while the box shows the text for it", () => {
  const composer = write(ALL, 'lualocal')
  composer.addPlace()
  composer.send()
  expect(sent[0]).toMatchObject({
    type: WORLD,
    msg: expect.stringMatching(/^我在<goto>\{.*"tag":"lualocal"\}<\/goto>$/),
  })
  step(11_000)
  composer.addPlace()
  send(composer, '算了')
  expect(sent[1]?.msg).toBe('算了')
})

test('sends private lines to another player, but not to oneself', () => {
  const composer = write(PRIVATE)
  expect(composer.choose({ ...bob, id: GameAPI.selfId })).toBe(false)
  expect(composer.target).toBeNull()
  expect(notices).toEqual(['不能给自己发送消息'])
  composer.choose(bob)
  send(composer, '好')
  expect(sent).toEqual([{ type: PRIVATE, msg: '好', chrId: 'bob', name: 's1.bob', serverId: 's1' }])
})

test("applies the edition's rules for chats on cross-server maps and for private chats on the phone", async () => {
  const { setEditions } = await import('../../platform/channel/editions')
  const { Pfconst } = await import('../../platform/channel/Pfconst')
  vi.spyOn(Pfconst, 'pid', 'get').mockReturnValue('e1')
  const abroad = vi.spyOn(NetAPI, 'isKuaFu').mockReturnValue(true)
  /** How many lines can be sent by the phone and the desktop, and the notices about refusals. */
  const tries = () => {
    sent = []
    notices = []
    send(write(WORLD), '一')
    send(write(WORLD, 'lualocal'), '一')
    return [sent.length, notices]
  }
  expect(tries()).toEqual([2, []])
  for (const rule of ['noChatAbroad', 'chatAbroadGuildOnly']) {
    setEditions({ switches: { [rule]: ['e1'] } })
    expect(tries()).toEqual([1, ['跨服禁止聊天']])
  }
  abroad.mockReturnValue(false)
  setEditions({ switches: { paidPrivateChat: ['e1'] } })
  const whisper = () => {
    const composer = write(PRIVATE)
    composer.choose(bob)
    send(composer, '一')
  }
  notices = []
  sent = []
  GameAPI.setPlayerValue(ATT.attr_ZRMB, 9799)
  whisper()
  expect(notices).toEqual(['充值98元才能开启私聊'])
  GameAPI.setPlayerValue(ATT.attr_ZRMB, 9800)
  whisper()
  expect(sent).toHaveLength(1)
  setEditions({})
})

/*
 * Plays the server against the registered handlers: a fake wire brings in frames, and the tests
 * look at what comes out. Before each test the functions in needs.handlers and the event bus are
 * wrapped, so that calls without a result and all events land in one ordered list, "done", with
 * their arguments in "told". The same hook then connects and accepts the wire. Tests usually set
 * up a player record or a figure, say one or more messages, and compare these two records, the
 * requests sent or the player's data. The import of register.net is there for its effects alone.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { encodeReply } from '../../../protocol/codec'
import { buildReply } from '../../../protocol/frames'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { MsgType, ShortcutBtnType } from '../../config/enums'
import { faults } from '../../engine/faults'
import type { SelfData } from '../../world/SelfData'
import { ConfigAPI } from '../ConfigAPI'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { GameAPI } from '../GameAPI'
import { allHandlers, handle } from '../handlers'
import { NetAPI } from '../NetAPI'
import * as slots from '../needs.handlers'
import { lastWire, pass, useFakeServer, wires } from '../net.fixture'
import '../register.net'
import { ServerTimeUtils } from '../ServerTimeUtils'

// Has to come first, as beforeEach below already connects and takes the wire from lastWire.
useFakeServer()

/** What the handlers did, in order: calls of the rooms above, requests, and events. */
let done: string[]
/**
 * Holds the arguments of the latest call by name; "done" keeps repeats. A name that never occurred
 * gives undefined, which several tables below use to say "not called".
 */
let told: Map<string, unknown[]>
const note = (name: string, args: unknown[]) => {
  done.push(name)
  told.set(name, args)
}

/**
 * Replaces the whole player record, attributes included, so values set earlier in a test are gone.
 * The given fields are spread last and win over the defaults, such as another curMapId.
 */
function playerWith(fields: object): void {
  const bag = new Map<number, unknown>()
  const record = {
    id: 'me',
    curMapId: 'm1',
    critterData: {
      // Attributes live in a map of their own, where GameAPI's player values can be written and
      // read back.
      getValue: (att: ATT) => bag.get(att),
      setValue: (att: ATT, v: unknown) => bag.set(att, v),
    },
    preInit: (...args: unknown[]) => note('preInit', args),
    preInit1: (...args: unknown[]) => note('preInit1', args),
    init: (...args: unknown[]) => note('init', args),
  }
  GameAPI.selfData = { ...record, ...fields } as unknown as SelfData
}

function figureWith(type: number, attributes: Record<number, unknown>): slots.Figure {
  // Object.entries turns the attribute numbers into strings. Without the way back through Number,
  // bag.get(att) would find nothing.
  const bag = new Map(Object.entries(attributes).map(([att, value]) => [Number(att), value]))
  const figure: Partial<slots.Figure> = {
    type,
    getAttValue: att => bag.get(att),
    // The void drops the Map that set returns, so that the fake gives nothing back.
    setAttValue: (att, value) => void bag.set(att, value),
    doKaohuo: on => note('doKaohuo', [on]),
    showQipo: (...args) => note('showQipo', args),
  }
  // Only the id "other" finds the figure; any other gets null, as for a critter that is not there.
  // This takes the place of the recording wrapper for getCritter, so looking someone up leaves no
  // note.
  vi.spyOn(slots.critterManager, 'getCritter').mockImplementation(id =>
    id === 'other' ? (figure as slots.Figure) : null,
  )
  return figure as slots.Figure
}

/**
 * Taken at load time, before any spy sits on it. The wrapper in beforeEach calls this one; calling
 * the bus by name there would run into itself without end.
 */
const { emit } = EventUtils.instance

// The order matters: fresh records and a player first, then the wrappers, and the connection last,
// so that whatever connecting sets off already meets the wrapped functions.
beforeEach(() => {
  done = []
  told = new Map()
  playerWith({})
  for (const slot of Object.values(slots))
    for (const [name, call] of Object.entries(slot)) {
      // The function as it was before spyOn puts the wrapper in its place. It still runs, so
      // handlers get its real answer.
      const answer = call as (...args: unknown[]) => unknown
      vi.spyOn(slot as Record<string, () => unknown>, name).mockImplementation((...args: unknown[]) => {
        const result = answer(...args)
        // questions are no deeds
        if (result === undefined) note(name, args)
        return result
      })
    }
  vi.spyOn(EventUtils.instance, 'emit').mockImplementation((key, ...args) => {
    // Noted before the listeners run, so an event stands in "done" ahead of what it causes.
    note(String(key), args)
    emit.call(EventUtils.instance, key, ...args)
  })
  NetAPI.getInstance().connect('game:1')
  lastWire().accept()
  // Forgets what connecting noted. Only the list is emptied; "told" may still hold arguments from
  // then.
  done = []
})
afterEach(() => {
  // These two are static and outlive a test: a leftover player or the flag of having entered the
  // game would change how the next one starts.
  GameAPI.selfData = null
  ConfigAPI.IS_ENTER_GAME = false
})

/**
 * Looks the wire up at each call, so the message comes from the newest connection, also after a
 * move to a cross-server.
 */
const say: ReturnType<typeof lastWire>['say'] = (...args) => lastWire().say(...args)

test('158 messages have their one handler', () => {
  // Has to be raised or lowered with each handler added or removed, and so notices a file of
  // handlers that is no longer loaded.
  expect(allHandlers().size).toBe(158)
  // handle throws before it writes, so the handler of S_2 stays in place for the tests that
  // follow.
  expect(() => handle(ProtoId.S_2, () => {})).toThrow('S_2 has a handler already')
})

describe('the way into the world', () => {
  test('each step finds what the ones before it made', () => {
    // A mark to recognise: if the listener below still reads 1, the opening time had not been set
    // when ENTER_GAME went out.
    ServerTimeUtils.svrOpenTime = 1
    let openTime = 0
    EventUtils.instance.once(EventType.ENTER_GAME, () => (openTime = ServerTimeUtils.svrOpenTime))
    say(ProtoId.S_2, { id: 'me', mapId: 'm5', currentX: 3, currentY: 4, openServerTime: 7000, heFuCount: 2 })
    // The complete list is compared, so a step that is added, dropped or moved fails here, not
    // only one that comes too early.
    expect(done).toEqual([
      'reqSaveHistory',
      'showRedWelcome',
      'init',
      'initMainData',
      'initTask',
      'addSelf',
      'initBuff',
      'updateCritterModel',
      'init',
      'INIT_MANAGER',
      'init',
      'doEnterMap',
      'ENTER_GAME',
    ])
    expect(told.get('doEnterMap')).toEqual(['m5', 3, 4])
    expect(lastWire().ids).toEqual([507])
    // The first value was read during ENTER_GAME, the others after the message was done: the
    // opening time goes from 1 to 7000 only after that event.
    expect([openTime, ServerTimeUtils.svrOpenTime, ServerTimeUtils.mergerServerCount]).toEqual([1, 7000, 2])
  })

  test('a player on a cross-server map enters it there', () => {
    say(ProtoId.S_2, { id: 'me', kuaFuStatus: 1, address: 'cross', port: 9, token: 'key', mapId: 'm5' })
    // S_2 alone must not enter the map, since the player is elsewhere; the client opens a second
    // wire to the given address and port instead.
    expect(done).not.toContain('doEnterMap')
    expect(lastWire().url).toBe('ws://cross:9')
    lastWire().accept()
    // Spoken by the second wire, which is the newest by now. Its order carries a direction, so
    // doEnterMap gets four arguments here and three after a plain S_2.
    say(ProtoId.S_632, { mapUuid: 'u', mapId: 'm81601', x: 1, y: 2, dir: 3 })
    expect(told.get('doEnterMap')).toEqual(['m81601', 1, 2, 3])
    pass(10)
    expect(NetAPI.getInstance().kuafu_connected).toBe(2)
  })

  test.each([
    [ProtoId.S_1, EventType.LOGIN_CHECK_RESP, [5, null]],
    [ProtoId.S_2, EventType.LOGIN_INIT_ERR_RESP, [5]],
    [ProtoId.S_3, EventType.LOGIN_INIT_ERR_RESP, [5]],
    [ProtoId.S_4, EventType.LOGIN_INIT_ERR_RESP, [5]],
  ])('a refusal by S_%i is told', (id, event, args) => {
    // No body, only result code 5. S_1 passes the missing message on as null; the other three tell
    // the code alone.
    say(id, undefined, 5)
    expect(told.get(event)).toEqual(args)
  })
})

describe('a change of map', () => {
  const order = { mapUuid: 'u', mapId: 'm2', x: 5, y: 6 }

  test('waits until the first map has loaded; only the last one counts', () => {
    vi.spyOn(console, 'error').mockReturnValue()
    say(ProtoId.S_455, { ...order, mapId: 'm9' })
    say(ProtoId.S_455, order)
    // Both orders are held back while the first map is loading.
    expect(done).toEqual([])
    ConfigAPI.IS_ENTER_GAME = true
    // The flag and this event together stand for a first map that has loaded, which lets a waiting
    // order go ahead.
    EventUtils.instance.emit(EventType.MAP_ENTER, 'm1', 'm1')
    pass(0.1)
    // Counting the calls shows that m9 was dropped and not merely entered before m2. The order has
    // no direction, which arrives as 0.
    expect([done.filter(name => name === 'doEnterMap').length, told.get('doEnterMap')]).toEqual([
      1,
      ['m2', 5, 6, 0],
    ])
  })

  test('an order that has waited gives way to a newer one', () => {
    vi.spyOn(console, 'error').mockReturnValue()
    say(ProtoId.S_455, { ...order, mapId: 'm9' })
    ConfigAPI.IS_ENTER_GAME = true
    EventUtils.instance.emit(EventType.MAP_ENTER, 'm1', 'm1')
    // Comes after the map has loaded but before time moves on, while the old order is already on
    // its way.
    say(ProtoId.S_455, order)
    pass(0.1)
    expect(told.get('doEnterMap')).toEqual(['m2', 5, 6, 0])
  })

  test.each<[string, () => void]>([
    ['a new connection', () => say(ProtoId.S_11, { ...order, dir: 0 })],
    ['the cross-server', () => say(ProtoId.S_632, { ...order, dir: 0 })],
  ])('an order that has waited is void once %s has said where the player is', (_who, place) => {
    vi.spyOn(console, 'error').mockReturnValue()
    say(ProtoId.S_455, { ...order, mapId: 'm9' })
    place()
    // The message itself may enter a map; that is forgotten here, so that a later doEnterMap can
    // only come from the order that waited.
    done = []
    ConfigAPI.IS_ENTER_GAME = true
    EventUtils.instance.emit(EventType.MAP_ENTER, 'm2', 'm2')
    pass(0.1)
    expect(done).not.toContain('doEnterMap')
  })

  test.each([
    ['an own map ends the cross-server link', 'm2', 0],
    ['a cross-server map keeps it', 'm3', 1],
    ['a map nobody knows keeps it', 'm4', 1],
  ])('to %s', (_what, mapId, state) => {
    ConfigAPI.IS_ENTER_GAME = true
    // Only m2 and m3 have rows. m4 has none, and such a map must not end the link.
    const maps = [['m2', { iscross: 0 }] as const, ['m3', { iscross: 1 }] as const]
    DataManager.setTable('MapCfg', maps as never)
    NetAPI.getInstance().connectKuafu('cross', 1, 'key')
    // The first wire has to speak, since connectKuafu has made the cross-server's the newest.
    wires[0]?.say(ProtoId.S_455, { ...order, mapId })
    // Emptied before the check, so that a failure does not leave these rows to later tests.
    DataManager.setTable('MapCfg', [])
    // The second wire is never accepted here, so a link that is kept reads 1 and not the 2 of the
    // test further up.
    expect(NetAPI.getInstance().kuafu_connected).toBe(state)
  })
})

describe('a new day', () => {
  test('sets the clock, asks anew and removes the fire of yesterday, whatever the result', () => {
    playerWith({ curMapId: 'm1011' })
    // Result 3 is a failure: its error is shown first, and the new day begins all the same.
    say(ProtoId.S_26, { strValue: '86400000' }, 3)
    expect(done).toEqual([
      'showErrorByCode',
      'initGiftData',
      'triggerByOpenDay',
      'DAY_UPDATE',
      'removeCritter',
    ])
    expect([told.get('removeCritter'), lastWire().ids]).toEqual([['m1091001'], [522]])
    // Bounded from above instead of compared exactly, because the clock runs on from 86,400,000;
    // the bound leaves it 100 seconds.
    expect(ServerTimeUtils.svrCurTime).toBeLessThan(86_500_000)
  })

  test('that began while the line was broken begins with the return, once', () => {
    // Local time, so that midnight falls where the days of a player's own clock meet.
    const at = (day: number, hour: number) => new Date(2030, 0, day, hour).getTime()
    // Puts the clock to the given hour, lets the server say S_12 and tells whether that began a
    // new day. Emptying the list first keeps an earlier DAY_UPDATE from counting again.
    const back = (day: number, hour: number) => {
      done = []
      ServerTimeUtils.svrCurTime = at(day, hour)
      say(ProtoId.S_12)
      return done.includes('DAY_UPDATE')
    }
    ServerTimeUtils.svrCurTime = at(1, 20)
    say(ProtoId.S_2, { id: 'me', mapId: 'm5', openServerTime: at(1, 0) })
    // Login was on day 1 at 20:00. At 23:00 it is still that day; at 8:00 on day 2 the day has
    // changed; at 9:00 it has been dealt with.
    expect([back(1, 23), back(2, 8), back(2, 9)]).toEqual([false, true, false])
    // Day 3 begins by the server's own message, so the return an hour later must not begin it
    // again.
    say(ProtoId.S_26, { strValue: String(at(3, 0)) })
    expect(back(3, 1)).toBe(false)
  })
})

test.each([
  ['0', undefined],
  ['15', ['<color=#64ea1a>获得：</color>经验*15', MsgType.RIGHT_BOTTOM]],
])('experience of %s in the log', (strValue, line) => {
  say(ProtoId.S_27, { strValue })
  // For an experience of 0 the expected value is undefined: no line is written at all.
  expect(told.get('showMsg')).toEqual(line)
})

describe('growth', () => {
  test.each([
    ['S_304 of 0', ProtoId.S_304, { intValue: 0 }, EventType.FENGHAO_UPGRADE, undefined],
    [
      'a new artifact',
      ProtoId.S_320,
      { intValue: 2, intValue2: 1 },
      EventType.XIANQI_CHANG,
      [{ type: 'level' }],
    ],
    [
      'a known artifact',
      ProtoId.S_320,
      { intValue: 1, intValue2: 9 },
      EventType.XIANQI_CHANG,
      [{ type: 'sart' }],
    ],
    ['the same level', ProtoId.S_326, { intValue: 3, intValue2: 4 }, EventType.NTGM_LV_CHANGE, [0]],
    ['a first level', ProtoId.S_326, { intValue: 5, intValue2: 1 }, EventType.NTGM_LV_CHANGE, [1]],
  ])('%s', (_what, id, body, event, args) => {
    // The starting point for all rows: artifact 1 is known and index 3 stands at 4. Artifact 2 and
    // index 5 are therefore new to the record.
    playerWith({ xianQiData: [{ type: 1, level: 1 }], yiJinFaSuiList: { 3: 4 } })
    say(id, body)
    expect(told.get(event)).toEqual(args)
  })

  test('an upgrade tells the level before', () => {
    // Puts the old level in place; without it the event would have no level 4 to tell.
    GameAPI.setPlayerValue(ATT.net_yuanshen_lv, 4)
    say(ProtoId.S_305, { intValue: 5 })
    expect([GameAPI.getPlayerValue(ATT.net_yuanshen_lv), told.get('YUANSHEN_UPGRADE')]).toEqual([
      5,
      [{ oldlv: 4, oldexp: 0 }],
    ])
  })

  test('gains by slaying fly up as the player reads them', () => {
    playerWith({ job: 1 })
    // The text is built with the attribute's row, so the table needs one for hpValue.
    DataManager.setTable('ItemMACfg', [['hpValue', { id: 'hpValue', name: '生命' }]] as never)
    say(ProtoId.S_580, { count: 2, totalCount: 9, magics: [{ strValue: 'hpValue', strValue2: '5#7#9' }] })
    expect(told.get('FLY_TULONG')).toEqual([{ count: 2, totalcount: 9, value: '7', fontName: 'h' }])
  })

  test('insurance changes its one slot', () => {
    const touBaoList = [
      { weidu: 2, lvs: [0, 0] },
      { weidu: 5, lvs: [0, 0] },
    ]
    // The record holds this very array, so the handler's change can be read from the local
    // variable afterwards.
    playerWith({ touBaoList })
    say(ProtoId.S_338, { intValue: 5, intValue2: 1, intValue3: 3 })
    expect(touBaoList.map(({ lvs }) => lvs)).toEqual([
      [0, 0],
      [0, 3],
    ])
  })
})

describe('looks of others', () => {
  test.each([
    ['a player takes one off', 101, 'a,b', { intValue: 0, strValue2: 'a' }, ',b'],
    [
      'a player wears one in the second place',
      101,
      'a',
      { intValue: 1, intValue2: 1, strValue2: 'c' },
      'a,c',
    ],
    ['a partner takes one off', 104, 'a,b', { intValue: 0, strValue2: 'a' }, 'b'],
    ['a partner without titles wears one', 104, '', { intValue: 1, strValue2: 'c' }, 'c'],
  ])('titles: %s', (_what, type, before, body, after) => {
    // Type 101 keeps the places of its titles: taking "a" from "a,b" leaves ",b", with the first
    // place empty. Type 104 has no places and closes the gap to "b".
    const figure = figureWith(type, { [ATT.net_title]: before })
    say(ProtoId.S_723, { strValue: 'other', ...body })
    expect(figure.getAttValue(ATT.net_title)).toBe(after)
  })

  test('a footprint without a row is none', () => {
    const figure = figureWith(101, { [ATT.net_foot]: 77 })
    // 999 has no row, so 0 has to replace the 77 worn before; keeping the old footprint would fail
    // as well.
    say(ProtoId.S_336, { strValue: 'other', intValue2: 999 })
    expect(figure.getAttValue(ATT.net_foot)).toBe(0)
  })

  test('what another player won at the fire shows two seconds later', () => {
    figureWith(101, {})
    // An intValue2 of 10 is what makes doKaohuo get true.
    say(ProtoId.S_182, { strValue: 'other', strValue2: '290302', intValue: 3, intValue2: 10 })
    expect(told.get('doKaohuo')).toEqual([true])
    pass(1.9)
    expect(told.has('showQipo')).toBe(false)
    // 1.9 and 0.2 seconds make 2.1, just past the delay of two; the check before shows that
    // nothing came early.
    pass(0.2)
    expect(told.get('showQipo')).toEqual(['290302', 3])
  })
})

test('whose the city is shows over all players in sight, also over the fallen', () => {
  const named: string[] = []
  const figure = (name: string, type: number, logicX: number, isDead = false) =>
    ({
      ...{ type, logicX, isDead: () => isDead, getAttValue: () => 0 },
      mHead: { updateName: () => named.push(name) },
    }) as unknown as slots.Figure
  const all = [figure('near', 101, 3), figure('fallen', 101, 3, true), figure('far', 101, 20)]
  all.push(figure('wolf', 103, 3))
  // Applies the range as well as the filter, with 10 as its default. The figure at 20 is thus
  // named only because the handler asks without a limit, and the wolf of type 103 only fails the
  // filter.
  vi.spyOn(slots.critterManager, 'getNearCritters').mockImplementation((fits, range = 10) =>
    all.filter(one => one.logicX <= range && fits(one)),
  )
  say(ProtoId.S_105, { strValue: 'g1' })
  expect([GameAPI.selfData?.gongshaHanghuiId, named]).toEqual(['g1', ['near', 'fallen', 'far']])
})

test.each([
  ['at level 4 stays hidden', 0, 4, false],
  ['at level 5 shows', 0, 5, true],
  ['merged leaves', 1, 5, false],
])('a partner whose skin is %s', (_what, status, level, shown) => {
  say(ProtoId.S_740, { id: 'pet', status, skinId: 's', skinlist: [{ strValue: 's', intValue: level }] })
  expect([done.includes('addParter'), GameAPI.selfData?.partnerStatus]).toEqual([shown, status])
  // Status 0 never removes the figure, not even when the skin's level is too low to show it.
  expect(done.includes('removeCritter')).toBe(status !== 0)
})

test.each([
  [ProtoId.S_702, ['CHIBANG_HUANHUA']],
  [ProtoId.S_712, ['FABAO_HUANHUA', 'CHIBANG_HUANHUA']],
])('a refused change of look by S_%i is told to the windows', (id, events) => {
  say(id, undefined, 8)
  // The refusal itself is shown first. Then come the events alone: a call that stored a look would
  // stand in the list too.
  expect(done).toEqual(['showErrorByCode', ...events])
})

test.each([
  [ProtoId.S_335, ATT.net_foot],
  [ProtoId.S_351, ATT.net_guanghuan_res],
])('S_%i of 0 takes the look off', (id, att) => {
  // A look has to be worn first, or the 0 at the end would prove nothing.
  GameAPI.setPlayerValue(att, 77)
  say(id, { intValue: 0 })
  expect(GameAPI.getPlayerValue(att)).toBe(0)
})

test.each([
  [ProtoId.S_873, 'checkTuJianJiHuoTab'],
  [ProtoId.S_876, 'checkTuJianQiangHuaTab'],
])('S_%i, which has nothing to tell, still checks the dot of its page', (id, check) => {
  say(id)
  // The whole list is compared, so nothing but the check may happen, no event either.
  expect(done).toEqual([check])
})

test('a failed match asks for the state again', () => {
  say(ProtoId.S_945, undefined, 8)
  // The refusal leads to exactly one request, C_942.
  expect(lastWire().ids).toEqual([942])
})

describe('surprise gifts', () => {
  const gift = (giftId: string, select = 1) => ({ giftId, select, times: 60, status: 0, count: [] })
  // The last column holds the arguments of checkShowXSFL, so [false] means asked without a change,
  // and undefined means not asked, in which case the entry must be closed.
  test.each([
    ['the first list ever', undefined, [gift('a')], [false]],
    ['the first gifts', [], [gift('a')], [true]],
    ['another gift in front', [gift('a')], [gift('a', 0), gift('b')], [true]],
    ['the same gift in front', [gift('a')], [gift('a'), gift('b', 0)], [false]],
    ['none left', [gift('a')], [], undefined],
  ])('%s', (_what, before, timeLimit, asked) => {
    // Replaces the stored list with the one from the table, which is what the handler compares the
    // new gifts with.
    vi.spyOn(slots.activeManager, 'getXianShiJingXi').mockReturnValue(before)
    say(ProtoId.S_228, { timeLimit })
    expect([told.get('checkShowXSFL'), told.get('sysClose')]).toEqual([
      asked,
      asked ? undefined : ['so_xianshifuli'],
    ])
  })
})

test('the bubble of an earlier call leads to where the island calls now', () => {
  // The method is wrapped already, so this gives its existing spy, whose calls hold the click that
  // each bubble was given.
  const bubbles = vi.spyOn(slots.uiManager, 'addTipsByShortcutBtn')
  say(ProtoId.S_474, { intValue: 10, intValue2: 20 })
  say(ProtoId.S_474, { intValue: 30, intValue2: 40 })
  // Clicks the first bubble after the second call has come: it must open 30 and 40, not its own 10
  // and 20.
  bubbles.mock.calls[0]?.[1]()
  expect(told.get('openCangYueDao')).toEqual([expect.objectContaining({ intValue: 30, intValue2: 40 })])
})

test('two summons of the guild stand a minute each', () => {
  vi.useFakeTimers()
  // Two clocks have to go forward together: that of vi and that of the fixture, which pass moves.
  const wait = (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000)
    pass(seconds)
  }
  // With family_zhaoji on, a summons opens its panel at once, which the check below relies on.
  playerWith({ family_zhaoji: true, family_zhaoji_msglist: [], familyZjlTimerId: 0 })
  const left = () => GameAPI.selfData?.family_zhaoji_msglist.map(({ strValue }) => strValue)
  say(ProtoId.S_530, { strValue: 'first', intValue: 80, intValue2: 1 })
  expect(told.get('showPanel')).toEqual([
    'FamilyZhaojiPanel',
    expect.objectContaining({ strValue: 'first', lv: 80, job: 1 }),
  ])
  wait(10)
  say(ProtoId.S_530, { strValue: 'second' })
  // The first summons ends at 60 seconds, the second at 70. This stops at 60.2, where one is left
  // and the bubble must stay.
  wait(50.2)
  expect([left(), done.includes('removeTipsShortcutBtn')]).toEqual([['second'], false])
  // Now at 70.4 seconds, past the second end: the list is empty and the bubble goes.
  wait(10.2)
  expect([left(), told.get('removeTipsShortcutBtn')]).toEqual([[], [ShortcutBtnType.FamilyZjl]])
  vi.useRealTimers()
})

test('a thousand damaged frames leave the client running', () => {
  const server = lastWire()
  vi.spyOn(console, 'error').mockReturnValue()
  vi.spyOn(faults, 'report').mockReturnValue()
  // A fixed seed gives the same damage on each run, so a failure can be repeated.
  let seed = 7
  const random = (below: number) => {
    // The product stays below 2 to the 47th, so it is exact as a number. The modulus is a prime
    // and the seed starts above 0, so it never becomes 0 and gets stuck.
    seed = (seed * 48271) % 0x7fffffff
    return seed % below
  }
  // The health needs more than 32 bits, so damage can hit a long number, too.
  const player = { id: 'p1', name: 's1.李四', titleList: [{ strValue: 't', intValue: 1 }], curHp: 2 ** 40 }
  // Four kinds of frame in turn: nested lists, plain numbers, a raw body of kind 5 and a refusal
  // with parameters.
  const frames = [
    buildReply({ id: 15, body: encodeReply(15, { chrList: [player, player] }) }),
    buildReply({ id: 320, body: encodeReply(320, { intValue: 1, intValue2: 300 }) }),
    buildReply({ id: 465, kind: 5, body: new TextEncoder().encode('p1\0\x01\x02\0\x03\0\0') }),
    buildReply({ id: 426, result: -1, body: encodeReply(9, { errorNum: 1, param: ['a', 'b'] }) }),
  ]
  for (let i = 0; i < 1000; i++) {
    // A copy, because two of the damages write into the frame and the next round with it needs it
    // whole.
    const frame = (frames[i % frames.length] ?? new Uint8Array()).slice()
    const at = random(frame.length)
    // A frame cut short, possibly to nothing; one byte overwritten; a part copied over another; or
    // the frame sent twice in one piece.
    const damage = [
      () => frame.subarray(0, at),
      () => frame.fill(random(256), at, at + 1),
      () => frame.copyWithin(at, random(frame.length)),
      () => Uint8Array.of(...frame, ...frame),
    ][random(4)]
    server.bring(damage?.() ?? frame)
  }
  // After all this an intact message must still reach its handler, store its value and send its
  // event last.
  server.say(ProtoId.S_306, { intValue: 5 })
  expect([done.at(-1), GameAPI.selfData?.duiHuanCount]).toEqual(['ZUANSHI_DUIHUAN', 5])
})

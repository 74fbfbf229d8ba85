import { expect, test, vi } from 'vitest'
import { SelfControl } from '../combat/auto/SelfControl'
import { addPlayer, passTime, useFights } from '../combat/fights.fixture'
import { DataManager } from '../config/DataManager'
import { JOB } from '../config/enums'
import { Node } from '../engine/Node'
import { MsgManager } from '../ui/notices/MsgManager'
import { UIBase } from '../ui/panels/UIBase'
import { ROAD_TYPE } from '../world/figures/CritterConst'
import { setCell } from '../world/figures/entities.fixture'
import { MapManager } from '../world/map/MapManager'
import { Gates } from './Gates'
import { marchToMiddle } from './march'

/** The panel of the contest to which the gates belong. */
class Track extends UIBase {}
/** A skill of warriors, with which the player fights. */
const SKILL = '10000001'
/** The number of the area with the gates. */
const GATES = 1

useFights()

/** Places the middle of the battlefield. The player stands at (20, 20), unless told otherwise. */
const setMiddle = (x: number, y: number) =>
  DataManager.setTable('MapCfg', [
    ['m1', { id: 'm1', name: 'm1', resId: 'm1', enterX: 0, enterY: 0, hangupPoints: [[x, y]] }],
  ])

test('a player who dies on the way to the fight goes there again when he revives, unless he has stopped', () => {
  const { self } = addPlayer(JOB.ZHANSHI, [SKILL])
  setMiddle(40, 20)
  const control = SelfControl.getInstance()
  const gates = new Gates(new Node().addComponent(Track))
  /** Returns where the player walks after his revival. */
  const dieAndRevive = () => {
    MapManager.getInstance().critterDie('me')
    passTime(500)
    const { logicX: x, logicY: y } = self
    MapManager.getInstance().critterReliveResp({ id: 'me', curHp: 9, maxHp: 9, x, y, group: '', death: 0 })
    passTime(100)
    return control.autoMovePos
  }
  gates.pass(marchToMiddle)
  passTime(300)
  expect(dieAndRevive()).toEqual({ x: 40, y: 20 })
  control.stopMoveAndFight()
  passTime(300)
  expect(dieAndRevive()).toBe(null)
})

// the columns where the player stands and where he goes: the gates are in column 30, and the middle in column 38
test.each([
  ['outside stays there', 20, null],
  ['inside goes on', 34, { x: 38, y: 20 }],
])('when the gates close for good, a player %s', (_what, x, goesTo) => {
  addPlayer(JOB.ZHANSHI, [SKILL], x)
  setMiddle(38, 20)
  for (let y = 0; y < 40; y++) setCell(30, y, ROAD_TYPE.ROAD, GATES)
  const notice = vi.spyOn(MsgManager, 'showErrorText').mockReturnValue()
  const gates = new Gates(new Node().addComponent(Track))
  const now = 0
  gates.closeIn(now)
  gates.pass(marchToMiddle)
  passTime(20)
  expect(SelfControl.getInstance().autoMovePos).toEqual(goesTo)
  expect(notice.mock.calls.length).toEqual(goesTo ? 0 : 1)
})

test('the time until the gates open is announced until the player leaves the map', () => {
  addPlayer(JOB.ZHANSHI, [SKILL])
  const shown = vi.spyOn(MsgManager, 'showTimeDown').mockReturnValue()
  const closed = vi.spyOn(MsgManager, 'closeTimeDown').mockReturnValue()
  const node = new Node()
  new Gates(node.addComponent(Track), '{0}后开始').openIn(60_000)
  expect(shown.mock.calls[0]?.slice(0, 2)).toEqual(['{0}后开始', 60_000])
  expect(closed).not.toHaveBeenCalled()
  node.destroy()
  expect(closed).toHaveBeenCalledOnce()
})

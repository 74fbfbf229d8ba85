// The main screen on an empty scene: its pieces open alone, and the player's figure only notes what it is told.
import '../combat/targets/TargetHeadPanelUI.css'
import { afterEach, beforeEach, expect, vi } from 'vitest'
import levels from '../../content/tables/SysOpenCfg'
import sky from '../../content/tables/SysOpenCfg.sky'
import staying from '../../content/tables/SysStayCfg'
import { SelfControl } from '../combat/auto/SelfControl'
import { ATT } from '../config/ATT'
import { DataManager } from '../config/DataManager'
import { CmdUtils } from '../core/CmdUtils'
import { EventType } from '../core/EventType'
import { EventUtils } from '../core/EventUtils'
import { GameAPI } from '../core/GameAPI'
import { PoolManager } from '../core/PoolManager'
import { ServerTimeUtils } from '../core/ServerTimeUtils'
import { TimeManager } from '../core/TimeManager'
import { loop } from '../engine/loop'
import type { Node } from '../engine/Node'
import { elementOf, mark } from '../engine/page/PageSkin'
import { prefabs } from '../engine/page/prefabs'
import { scenes } from '../engine/page/scenes'
import { stage } from '../engine/page/stage'
import { Tween } from '../engine/tween'
import { MsgManager } from '../ui/notices/MsgManager'
import { startScene } from '../ui/panels/scene.fixture'
import UIManager from '../ui/panels/UIManager'
import { TipsManager } from '../ui/tips/TipsManager'
import type { Character } from '../world/figures/Character'
import { MapManager } from '../world/map/MapManager'
import { SelfData } from '../world/player/SelfData'
import type { MapRow } from '../world/tables'
import './hud.css'
import { SysOpenManager } from './systems/SysOpenManager'
import type { SysOpenRow } from './tables'

export const bus = EventUtils.instance
// it listens for good
const listening = TipsManager.instance && bus.size
let now: number
/** What the player was told. */
export let notices: unknown[]
/** Commands that ran, and what the player's figure was told. */
export let calls: unknown[][]

/** A feature for everybody, with a button on both screens. */
export const system = (id: string, more: Partial<SysOpenRow> = {}): SysOpenRow => ({
  id,
  name: id,
  openType: 0,
  openPars: [1],
  cmd: ['goto', id],
  mAid: 1,
  mColId: 3,
  mBtnId: id,
  aid: 1,
  btnId: id,
  ...more,
})
const map = (id: string, more: Partial<MapRow> = {}): [string, MapRow] => [
  id,
  { id, name: `地图${id}`, resId: id, enterX: 0, enterY: 0, ...more },
]

/** All features of the game, built or not, with two events that run. */
export const everything = (): SysOpenRow[] => [
  ...[...levels.entries, ...sky.entries].map(([, row]) => ({
    ...row,
    openType: 0,
    openPars: [1],
    activityId: '',
  })),
  ...[0, 1].map(i =>
    system(`hd_${i}`, {
      name: '夺宝',
      btnId: 'huodong',
      aid: 0,
      rowId: 1,
      mAid: 2,
      mRowId: 1,
      sortIndex: 180 + i,
    }),
  ),
]

/** Where the player's figure stands and fights, on the page: nothing belongs there. */
export function heroOn(screen: Node): DOMRect {
  const { x, y, width, height } = elementOf(screen).getBoundingClientRect()
  const unit = stage.scale
  return new DOMRect(x + width / 2 - 80 * unit, y + height / 2 - 130 * unit, 160 * unit, 190 * unit)
}

/** The player hunts, and has chosen somebody; his head is where this says, with the shade behind it. */
export function fightOn(screen: Node): DOMRect {
  DataManager.setTable('SysStayCfg', staying.entries as never)
  enter('field')
  const head = document.createElement('i')
  head.className = 'TargetHeadPanelUI'
  elementOf(screen).parentElement?.append(head)
  pass(0.1)
  const { x, y, width, height } = head.getBoundingClientRect()
  const shade = width / 10
  return new DOMRect(x - shade, y, width + shade, height)
}

export function useHud(): void {
  beforeEach(async () => {
    await startScene()
    for (const kind of ['log', 'info', 'error'] as const) vi.spyOn(console, kind).mockReturnValue()
    now = 10_000
    vi.spyOn(ServerTimeUtils, 'clientTime', 'get').mockImplementation(() => now)
    notices = []
    vi.spyOn(MsgManager, 'showErrorText').mockImplementation(text => void notices.push(text))
    vi.spyOn(MsgManager, 'showError').mockImplementation(id => void notices.push(id))
    calls = []
    vi.spyOn(CmdUtils, 'doCmd').mockImplementation(list => void calls.push([...(list ?? [])]))
    DataManager.setTable('MapCfg', [
      map('m1'),
      map('fight', { forceChange: 2 }),
      map('town', { forceChange: 1 }),
      map('field', { hideActiveBtn: 1 }),
      map('abroad', { iscross: 1 }),
      map('m26011'),
    ])
    DataManager.setTable('LevelCfg', [['6', { lv: 6, exp: 200 }]])
    const self = new SelfData()
    Object.assign(self, { id: 'me', level: 5, curMapId: 'm1', realName: '云中客' })
    GameAPI.selfData = self
    // a figure that only notes what it is told
    const note =
      (name: string, answer?: unknown) =>
      (...of: unknown[]) => {
        calls.push([name, ...of])
        return answer
      }
    GameAPI.self = {
      canMove: () => !self.critterData.getNumber(ATT.net_dead),
      isDead: () => !!self.critterData.getNumber(ATT.net_dead),
      getLogicPos: () => ({ x: 20, y: 10 }),
      ...Object.fromEntries(
        ['startRockMove', 'endRockMove', 'forceStopMove'].map(name => [name, note(name)]),
      ),
    } as unknown as Character
    vi.spyOn(SelfControl.getInstance(), 'stopMoveAndFight').mockImplementation(note('stop') as () => void)
  })
  afterEach(() => {
    scenes.end()
    SysOpenManager.destroyInstace()
    PoolManager.destroyInstance()
    TimeManager.destroyInstance()
    MapManager.destroyInstance()
    GameAPI.selfData = GameAPI.self = null
    vi.restoreAllMocks()
    loop.step(0)
    expect([bus.size, loop.size, Tween.count, GameAPI.isRockMove]).toEqual([listening, 0, 0, false])
  })
}

export function pass(seconds: number): void {
  for (let left = seconds; left > 0; left -= 0.02) {
    now += 20
    loop.step(0.02)
    TimeManager.instance.onFrame(0.02)
  }
}
/** Opens a piece of the main screen with these features. */
export async function open(path: string, rows: SysOpenRow[] = []): Promise<Node> {
  DataManager.setTable(
    'SysOpenCfg',
    rows.map(row => [row.id, row]),
  )
  SysOpenManager.instance.init()
  const node = (await prefabs.load(path)).make()
  const layer = UIManager.instance?.BottomUILayer
  layer?.addChild(node)
  // what belongs to the phone's screen is as wide as there
  if (layer) mark(layer, 'phone', path.includes('/mobile/'))
  pass(0.02)
  return node
}
export const part = (node: Node, path: string): Node => {
  const found = node.find(path)
  if (!found) throw new Error(`${node.path} has no ${path}`)
  return found
}
export const element = (node: Node, path: string) => elementOf(part(node, path))
export const enter = (to: string) => {
  GameAPI.me.curMapId = to
  bus.emit(EventType.MAP_WILL_CHANGE, to, '')
}

/** A finger on an element, moved in design units from where it landed. */
export function finger(el: HTMLElement, id = 1) {
  const box = el.getBoundingClientRect()
  const from = { x: box.x + box.width / 2, y: box.y + box.height / 2 }
  const send = (kind: string, dx = 0, dy = 0) =>
    el.dispatchEvent(
      new PointerEvent(kind, {
        bubbles: true,
        pointerId: id,
        isPrimary: id === 1,
        pointerType: 'touch',
        clientX: from.x + dx * stage.scale,
        clientY: from.y + dy * stage.scale,
      }),
    )
  send('pointerdown')
  return {
    move: (dx: number, dy: number) => send('pointermove', dx, dy),
    up: () => send('pointerup'),
    lose: () => send('pointercancel'),
  }
}

export function tap(el: HTMLElement): void {
  finger(el).up()
  el.click()
}

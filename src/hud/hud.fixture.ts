// The main screen in an empty scene. Its parts are opened one by one, and calls on the player's figure are only
// recorded.
import '../combat/targets/TargetHeadPanelUI.css'
import { afterEach, beforeEach, expect, vi } from 'vitest'
import systemTable from '../../content/tables/SysOpenCfg'
import skyTable from '../../content/tables/SysOpenCfg.sky'
import staying from '../../content/tables/SysStayCfg'
import { SelfControl } from '../combat/auto/SelfControl'
import { ATT } from '../config/ATT'
import { DataManager } from '../config/DataManager'
import { SYS_AREA_M } from '../config/enums'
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
import { OpenType } from './systems/openRules'
import { SysOpenManager } from './systems/SysOpenManager'
import { DesktopArea } from './systems/systemButtons'
import type { SysOpenRow } from './tables'

export const bus = EventUtils.instance
// the manager for tips adds listeners when it is first used, and they outlast the tests
void TipsManager.instance
const permanentListeners = bus.size
/** The client's time in ms. */
let now: number
/** Messages that the player was shown. */
export let notices: unknown[]
/** Commands that were carried out, and calls on the player's figure: the name, then the parameters. */
export let calls: unknown[][]

/** The arena for fights of one against one. */
export const ARENA = 'm26011'
/** The experience that the player, who has level 5, needs for the next one. */
export const EXP_TO_NEXT_LEVEL = 200

/** A system that is open to everybody, with a button in the phone's grid and in the desktop's lower bar. */
export const system = (id: string, columns: Partial<SysOpenRow> = {}): SysOpenRow => ({
  id,
  name: id,
  openType: OpenType.LEVEL,
  openPars: [1],
  cmd: ['goto', id],
  mAid: SYS_AREA_M.RIGHT_BOTTOM,
  mColId: 3,
  mBtnId: id,
  aid: DesktopArea.BAR_LEFT,
  btnId: id,
  ...columns,
})
const map = (id: MapId, columns: Partial<MapRow> = {}): [string, MapRow] => [
  id,
  { id, name: `地图${id}`, resId: id, enterX: 0, enterY: 0, ...columns },
]

/** All systems of the game, as if they were open, with two running events. */
export const allSystems = (): SysOpenRow[] => [
  ...[...systemTable.entries, ...skyTable.entries].map(([, row]) => ({
    ...row,
    openType: OpenType.LEVEL,
    openPars: [1],
    activityId: '',
  })),
  // two buttons at the end of the first row at the top
  ...[0, 1].map(i =>
    system(`hd_${i}`, {
      name: '夺宝',
      btnId: 'huodong',
      aid: DesktopArea.TOP,
      rowId: 1,
      mAid: SYS_AREA_M.CENTER_TOP,
      mRowId: 1,
      sortIndex: 180 + i,
    }),
  ),
]

/** The space that the player's figure takes around the middle of the screen, in design units. */
const HERO = { left: 80, right: 80, above: 130, below: 60 }

/** The area of the page where the player's figure is, which must stay free. */
export function heroArea(screen: Node): DOMRect {
  const { x, y, width, height } = elementOf(screen).getBoundingClientRect()
  const unit = stage.scale
  return new DOMRect(
    x + width / 2 - HERO.left * unit,
    y + height / 2 - HERO.above * unit,
    (HERO.left + HERO.right) * unit,
    (HERO.above + HERO.below) * unit,
  )
}

/**
 * Puts the player on a hunting ground with a selected target. Returns the area of the target's head, with the shade on
 * its left.
 */
export function showTargetHead(screen: Node): DOMRect {
  DataManager.setTable('SysStayCfg', staying.entries as never)
  enter('field')
  const head = document.createElement('i')
  head.className = 'TargetHeadPanelUI'
  elementOf(screen).parentElement?.append(head)
  pass(0.1)
  const { x, y, width, height } = head.getBoundingClientRect()
  // the shade reaches a tenth of the head's width beyond it
  const shade = width / 10
  return new DOMRect(x - shade, y, width + shade, height)
}

/**
 * Starts each test in an empty scene, with a player of level 5 on the map "m1". After each test it checks that nothing
 * is left running.
 */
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
      map(ARENA),
    ])
    DataManager.setTable('LevelCfg', [['6', { lv: 6, exp: EXP_TO_NEXT_LEVEL }]])
    const self = new SelfData()
    Object.assign(self, { id: 'me', level: 5, curMapId: 'm1', realName: '云中客' })
    GameAPI.selfData = self
    // a figure that only records its calls
    const recordCall =
      (name: string) =>
      (...parameters: unknown[]) =>
        void calls.push([name, ...parameters])
    GameAPI.self = {
      canMove: () => !self.critterData.getNumber(ATT.net_dead),
      isDead: () => !!self.critterData.getNumber(ATT.net_dead),
      getLogicPos: () => ({ x: 20, y: 10 }),
      ...Object.fromEntries(
        ['startRockMove', 'endRockMove', 'forceStopMove'].map(name => [name, recordCall(name)]),
      ),
    } as unknown as Character
    vi.spyOn(SelfControl.getInstance(), 'stopMoveAndFight').mockImplementation(recordCall('stopMoveAndFight'))
  })
  afterEach(() => {
    scenes.end()
    SysOpenManager.destroyInstace()
    PoolManager.destroyInstance()
    TimeManager.destroyInstance()
    MapManager.destroyInstance()
    GameAPI.selfData = GameAPI.self = null
    vi.restoreAllMocks()
    // nodes are removed at the end of a frame
    loop.step(0)
    expect(bus.size).toBe(permanentListeners)
    expect(loop.size).toBe(0)
    expect(Tween.count).toBe(0)
    expect(GameAPI.isRockMove).toBe(false)
  })
}

/** Lets time pass, in frames of 20 ms. */
export function pass(seconds: number): void {
  for (let left = seconds; left > 0; left -= 0.02) {
    now += 20
    loop.step(0.02)
    TimeManager.instance.onFrame(0.02)
  }
}
/** Opens a part of the main screen by the path of its prefab. The game then has only the systems in `rows`. */
export async function open(path: string, rows: SysOpenRow[] = []): Promise<Node> {
  DataManager.setTable(
    'SysOpenCfg',
    rows.map(row => [row.id, row]),
  )
  SysOpenManager.instance.init()
  const node = (await prefabs.load(path)).make()
  const layer = UIManager.instance?.BottomUILayer
  layer?.addChild(node)
  // parts of the phone's screen need its width
  if (layer) mark(layer, 'phone', path.includes('/mobile/'))
  pass(0.02)
  return node
}
/** A node inside another one; fails if there is none. */
export const part = (node: Node, path: string): Node => {
  const child = node.find(path)
  if (!child) throw new Error(`${node.path} has no ${path}`)
  return child
}
export const element = (node: Node, path: string) => elementOf(part(node, path))
/**
 * The maps: "m1"; "fight" and "town", where phones show the skills or the systems by themselves; "field", a hunting
 * ground; "abroad", a map on the cross-server server; and an arena.
 */
export type MapId = 'm1' | 'fight' | 'town' | 'field' | 'abroad' | typeof ARENA
/** Puts the player on another map. */
export const enter = (to: MapId) => {
  GameAPI.me.curMapId = to
  bus.emit(EventType.MAP_WILL_CHANGE, to, '')
}

/** Puts a finger on the middle of an element. `move` takes the distance from there, right and down, in design units. */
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
  // the page makes no click of pointer events that a test sends
  el.click()
}

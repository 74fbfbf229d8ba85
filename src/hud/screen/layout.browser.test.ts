import { expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { PoolManager } from '../../core/PoolManager'
import type { Node } from '../../engine/Node'
import { elementOf } from '../../engine/page/PageSkin'
import { prefabs } from '../../engine/page/prefabs'
import { stage } from '../../engine/page/stage'
import { designSizeFor } from '../../ui/panels/AutoResize'
import { allSystems, bus, element, heroArea, open, pass, showTargetHead, useHud } from '../hud.fixture'
import { DesktopArea } from '../systems/systemButtons'

// the built game has the phone's styles in the same file
import './mobile/MainRightBottomUI.css'

useHud()

/** The parts of the screen that must be visible and reachable. */
const pieces = `
  button, .bar, .MiniMap, .where, .means, .QuickCell, .HealthGlobe, .BuffComp, .log,
  .Clock > *, [data-node="txtExp"], .ActivityBtn
`

const isSeen = (el: Element) => el.checkVisibility({ opacityProperty: true, visibilityProperty: true })
const nameOf = (el: Element) =>
  `${el.closest('.prefab')?.className.split(' ')[0]} ${el.getAttribute('data-node') ?? el.className}`

/** The systems that have a button at the top at the first levels. */
const firstSystems = ['so_huodongdating', 'so_kfhuodong', 'so_tequan', 'so_qirichengshen', 'so_xuanshangBOSS']
const systemsAtFirst = () =>
  allSystems().filter(({ id, aid }) => aid !== DesktopArea.TOP || firstSystems.includes(id))

// the last column has the numbers of parts that must be visible at least, so that the test can't miss them
test.each([
  ['all systems of the game', 1334, 750, allSystems, { inTown: 70, inFight: 50 }],
  ['all systems of the game', 1180, 820, allSystems, { inTown: 70, inFight: 50 }],
  ['all systems of the game', 1920, 1080, allSystems, { inTown: 70, inFight: 50 }],
  ['the first activities', 1334, 750, systemsAtFirst, { inTown: 45, inFight: 45 }],
] as const)('with %s no parts overlap at %i x %i', async (_name, width, height, systems, leastParts) => {
  const policy = stage.policy
  stage.policy = () => designSizeFor({ width, height }, false)
  stage.fit()
  ConfigAPI.isMobile = false
  vi.spyOn(prefabs, 'has').mockReturnValue(true)
  await new Promise<void>(done => PoolManager.getInstance().initPool(done))
  // values and lists as long as they get
  GameAPI.me.level = 250
  GameAPI.setPlayerValue(ATT.net_zslevel, 12)
  for (const coins of [ATT.attr_money, ATT.attr_gold]) GameAPI.setPlayerValue(coins, 98_765)
  const buffs = Array.from({ length: 8 }, (_, i) => ({
    model: { id: String(i), needShow: 1 },
    buffEnd: 0,
    lock: 0,
  }))
  Object.assign(GameAPI.self ?? {}, { buffData: new Map(buffs.map(buff => [buff.model.id, buff])) })
  const node = await open('mainui/MainUI', systems())
  for (let i = 0; i < 9; i++) bus.emit(EventType.MAIN_FLOAT_TEXT, `获得物品：玄铁重剑*${i}`)
  pass(0.1)

  // the log's button is on the right, above the desktop's other buttons, whatever the phone's styles say
  const screen = elementOf(node).getBoundingClientRect()
  const log = element(node, 'MainRightBottomUI/btnLog').getBoundingClientRect()
  expect(log.left).toBeGreaterThan(screen.left + screen.width / 2)
  expect(log.bottom).toBeLessThan(screen.bottom)

  const hero = heroArea(node)
  const inTown = findOverlaps(node, { 'the player': hero }, leastParts.inTown)
  // during a fight the top rows make space for the target's head
  const target = showTargetHead(node)
  const inFight = findOverlaps(node, { 'the player': hero, target }, leastParts.inFight)
  stage.policy = policy
  stage.fit()
  expect(inTown).toEqual([])
  expect(inFight).toEqual([])
})

/** The parts that leave the screen or cover others. More than `leastParts` must be visible. */
function findOverlaps(node: Node, extraBoxes: Record<string, DOMRect>, leastParts: number): string[] {
  const screen = elementOf(node)
  const visible = [...screen.querySelectorAll(pieces)].filter(isSeen)
  // a part inside another one may of course cover it
  const all = visible.filter(el => !visible.some(outer => outer !== el && outer.contains(el)))
  expect(all.length).toBeGreaterThan(leastParts)
  const bounds = screen.getBoundingClientRect()
  const boxes = [
    ...all.map(el => ({ name: nameOf(el), box: el.getBoundingClientRect() })),
    ...Object.entries(extraBoxes).map(([name, box]) => ({ name, box })),
  ]
  const outside = boxes.filter(
    ({ box }) =>
      box.left < bounds.left - 1 ||
      box.top < bounds.top - 1 ||
      box.right > bounds.right + 1 ||
      box.bottom > bounds.bottom + 1,
  )
  const pairs = boxes.flatMap((a, i) =>
    boxes
      .slice(i + 1)
      .filter(
        b =>
          a.box.left < b.box.right - 1 &&
          b.box.left < a.box.right - 1 &&
          a.box.top < b.box.bottom - 1 &&
          b.box.top < a.box.bottom - 1,
      )
      .map(b => `${a.name} / ${b.name}`),
  )
  return [...outside.map(({ name }) => `${name} leaves`), ...pairs]
}

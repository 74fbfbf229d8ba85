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
import { bus, element, everything, fightOn, heroOn, open, pass, useHud } from '../hud.fixture'

// the built game has the phone's styles in the same file
import './mobile/MainRightBottomUI.css'

useHud()

/** What must be seen and reached, whatever else there is. */
const pieces = [
  ...['button', '.bar', '.MiniMap', '.where', '.means', '.QuickCell', '.HealthGlobe', '.BuffComp', '.log'],
  ...['.Clock > *', '[data-node="txtExp"]', '.ActivityBtn'],
].join()

const isSeen = (el: Element) => el.checkVisibility({ opacityProperty: true, visibilityProperty: true })
const nameOf = (el: Element) =>
  `${el.closest('.prefab')?.className.split(' ')[0]} ${el.getAttribute('data-node') ?? el.className}`

/** What the first levels bring into the rows at the top. */
const first = ['so_huodongdating', 'so_kfhuodong', 'so_tequan', 'so_qirichengshen', 'so_xuanshangBOSS']
const early = () => everything().filter(({ id, aid }) => aid !== 0 || first.includes(id))

test.each([
  ['all features of the game', 1334, 750, everything, [70, 50]],
  ['all features of the game', 1180, 820, everything, [70, 50]],
  ['all features of the game', 1920, 1080, everything, [70, 50]],
  ['the first activities', 1334, 750, early, [45, 45]],
] as const)('with %s nothing covers anything at %i x %i', async (_name, width, height, features, least) => {
  const policy = stage.policy
  stage.policy = () => designSizeFor({ width, height }, false)
  stage.fit()
  ConfigAPI.isMobile = false
  vi.spyOn(prefabs, 'has').mockReturnValue(true)
  await new Promise<void>(done => PoolManager.getInstance().initPool(done))
  GameAPI.me.level = 250
  GameAPI.setPlayerValue(ATT.net_zslevel, 12)
  for (const coins of [ATT.attr_money, ATT.attr_gold]) GameAPI.setPlayerValue(coins, 98_765)
  Object.assign(GameAPI.self ?? {}, {
    buffData: new Map(
      Array.from({ length: 8 }, (_, i) => [
        `${i}`,
        { model: { id: `${i}`, needShow: 1 }, buffEnd: 0, lock: 0 },
      ]),
    ),
  })
  const node = await open('mainui/MainUI', features())
  for (let i = 0; i < 9; i++) bus.emit(EventType.MAIN_FLOAT_TEXT, `获得物品：玄铁重剑*${i}`)
  pass(0.1)

  // above the desktop's other buttons on the right, whatever the phone's part of that name says
  const [screen, log] = [elementOf(node), element(node, 'MainRightBottomUI/btnLog')].map(el =>
    el.getBoundingClientRect(),
  )
  if (!screen || !log) throw new Error('nothing is there')
  expect(log.left).toBeGreaterThan(screen.left + screen.width / 2)
  expect(log.bottom).toBeLessThan(screen.bottom)

  const hero = heroOn(node)
  const inTown = troubles(node, { 'the player': hero }, least[0])
  // in a fight the rows make room for the target's head
  const target = fightOn(node)
  const inFight = troubles(node, { 'the player': hero, target }, least[1])
  stage.policy = policy
  stage.fit()
  expect([inTown, inFight]).toEqual([[], []])
})

/** What leaves the screen or covers something else; more than `least` pieces must be in sight. */
function troubles(node: Node, others: Record<string, DOMRect>, least: number): string[] {
  const screen = elementOf(node)
  const found = [...screen.querySelectorAll(pieces)].filter(isSeen)
  const all = found.filter(el => !found.some(outer => outer !== el && outer.contains(el)))
  expect(all.length).toBeGreaterThan(least)
  const bounds = screen.getBoundingClientRect()
  const boxes = [
    ...all.map(el => ({ name: nameOf(el), box: el.getBoundingClientRect() })),
    ...Object.entries(others).map(([name, box]) => ({ name, box })),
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

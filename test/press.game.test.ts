import { expect, test, vi } from 'vitest'
import { parseRequest } from '../protocol/frames'
import { ProtoId } from '../protocol/ids'
import { give } from '../server/base/goods/bag'
import { addCoins, setLevel } from '../server/base/growth/character'
import { begin, openGame, playerOf } from './play'

test('pressing a button repeatedly sends one request, and the button works again after a reconnection', async () => {
  const play = await openGame()
  const { server, page, part } = play
  const player = await begin(play, 'ann')
  // forging and wings are open at this level
  setLevel(player, 40)
  addCoins(player, 'bindMoney', 1_000_000)
  // materials for strengthening gear and wings
  give(player, '251001', 400)
  give(player, '261102', 400)
  const received = vi.spyOn(server.game, 'receive')
  const requestCount = (id: ProtoId) =>
    received.mock.calls.filter(([, bytes]) => parseRequest(bytes)?.id === id).length
  /** Presses a button three times while the answer to the first press is delayed. Only one request may arrive. */
  async function pressThreeTimes(button: string, id: ProtoId): Promise<void> {
    await part(button).waitFor()
    const link = player.link
    if (link) link.delay = 3_000
    const before = requestCount(id)
    await page.evaluate(name => {
      const all = [...document.querySelectorAll<HTMLElement>(`[data-node="${name}"]`)]
      const shown = all.find(el => el.checkVisibility())
      for (let i = 0; i < 3; i++) shown?.click()
    }, button)
    await expect.poll(() => requestCount(id)).toBe(before + 1)
    if (link) link.delay = 0
    await part(button).and(page.locator(':not(.waits)')).waitFor()
    expect(requestCount(id)).toBe(before + 1)
  }
  const open = async (system: string) =>
    page.locator('.sys-btn').getByText(system, { exact: true }).filter({ visible: true }).first().tap()

  // of the two buttons with this name, the one that shows the systems in place of the skills
  await part('btnChange').last().tap()
  // the first request has an answer, the second one is answered by a change of the player's data
  await open('铸造')
  await pressThreeTimes('btnUp', ProtoId.C_556)
  await part('btnClose').last().tap()
  await open('翅膀')
  await pressThreeTimes('btn_up', ProtoId.C_701)

  const former = player.link
  if (former) former.delay = 60_000
  await part('btn_up').tap()
  await part('btn_up').and(page.locator('.waits')).waitFor()
  former?.cut()
  await playerOf(server, 'ann', former)
  await pressThreeTimes('btn_up', ProtoId.C_701)
})

import { expect, test, vi } from 'vitest'
import { parseRequest } from '../protocol/frames'
import { ProtoId } from '../protocol/ids'
import { give } from '../server/base/goods/bag'
import { pay, setLevel } from '../server/base/growth/character'
import { begin, openGame, playing } from './play'

test('an impatient player pays once for each answer, and goes on after a broken line', async () => {
  const play = await openGame()
  const { server, page, part } = play
  const player = await begin(play, 'ann')
  setLevel(player, 40)
  pay(player, 'bindMoney', 1_000_000)
  give(player, '251001', 400)
  give(player, '261102', 400)
  const heard = vi.spyOn(server.game, 'receive')
  const asked = (id: ProtoId) => heard.mock.calls.filter(([, bytes]) => parseRequest(bytes)?.id === id).length
  /** Presses three times while the answer to the first is on its way. */
  async function hurry(button: string, id: ProtoId): Promise<void> {
    await part(button).waitFor()
    const link = player.link
    if (link) link.delay = 3_000
    const before = asked(id)
    await page.evaluate(name => {
      const all = [...document.querySelectorAll<HTMLElement>(`[data-node="${name}"]`)]
      const shown = all.find(el => el.checkVisibility())
      for (let i = 0; i < 3; i++) shown?.click()
    }, button)
    await expect.poll(() => asked(id)).toBe(before + 1)
    if (link) link.delay = 0
    await part(button).and(page.locator(':not(.waits)')).waitFor()
    expect(asked(id)).toBe(before + 1)
  }
  const open = async (system: string) =>
    page.locator('.sys-btn').getByText(system, { exact: true }).filter({ visible: true }).first().tap()

  await part('btnChange').last().tap()
  // one is answered by itself, the other by what changes
  await open('铸造')
  await hurry('btnUp', ProtoId.C_556)
  await part('btnClose').last().tap()
  await open('翅膀')
  await hurry('btn_up', ProtoId.C_701)

  const former = player.link
  if (former) former.delay = 60_000
  await part('btn_up').tap()
  await part('btn_up').and(page.locator('.waits')).waitFor()
  former?.cut()
  await playing(server, 'ann', former)
  await hurry('btn_up', ProtoId.C_701)
})

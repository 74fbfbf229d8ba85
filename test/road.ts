// The whole road of a player, for each device that it is played on.
import { expect } from 'vitest'
import { Monster } from '../server/world/Monster'
import { travel } from '../server/world/travel'
import { begin, type Device, type Lead, openGame, playing } from './play'

/** Into the world, a fight, death, and back where one was. */
export async function goTheRoad(device: Device, lead: Lead): Promise<void> {
  const play = await openGame({}, device)
  const { server, page, part, press, open } = play
  const player = await begin(play, 'ann')
  expect(player.place.map).toBe('m1011')

  // down the street and through the gate into the field
  await lead(play, 0, 1, () => player.place.map === 'm1021')
  await part('txt_name').getByText('落霞原').waitFor()

  // wolves stand by the road
  await press(part('btn_attack'))
  await expect.poll(() => player.role.exp).toBeGreaterThan(0)

  // it stops among the pack, which takes its revenge, and each bite is one too many
  await press(part('btn_attack'))
  travel(player, { map: 'm1021', x: 72, y: 27 })
  const isBitten = () => {
    if (player.isDead) return true
    player.hp = 1
    // nor does it drink or flee
    player.role.items = []
    for (const one of player.inSight) if (one instanceof Monster && !one.isDead) one.suffer(0, player)
    return false
  }
  await expect.poll(isBitten).toBe(true)
  await page.getByText('击杀了您').waitFor()
  await press(page.getByRole('button', { name: '安全复活' }))
  await expect.poll(() => player.isDead).toBe(false)
  await page.getByText('击杀了您').waitFor({ state: 'detached' })

  await lead(play, 0, -1, () => player.place.map === 'm1011')
  await part('txt_name').getByText('青石城').waitFor()
  await expect.poll(async () => (await part('txt_pos').innerText()) === `${player.x},${player.y}`).toBe(true)

  const { role, link } = player
  await open()
  // on a computer the figure goes on a little after the hand has let go, and only the end of the line ends that
  await expect.poll(() => link?.isOpen).toBe(false)
  const { place } = player
  await press(part('btnEnter').and(page.getByText('进入游戏')))
  await press(part('btnStart'))
  const again = await playing(server, 'ann', link)
  expect([again.role.id, again.place]).toEqual([role.id, place])
  await expect.poll(() => part('txt_pos').innerText()).toBe(`${place.x},${place.y}`)
}

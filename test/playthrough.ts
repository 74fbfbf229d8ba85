// A playthrough of the basic game, which the tests run on each device.
import { expect } from 'vitest'
import { Monster } from '../server/world/Monster'
import { travel } from '../server/world/travel'
import { begin, type Device, type Lead, openGame, playerOf } from './play'

/** Signs in, walks to another map, fights, dies, revives, and signs in again. `lead` moves the character. */
export async function playThrough(device: Device, lead: Lead): Promise<void> {
  const play = await openGame({}, device)
  const { server, page, part, press, open } = play
  const player = await begin(play, 'ann')
  expect(player.place.map).toBe('m1011')

  // walks down the street and through the gate into the field
  await lead(play, 'down', () => player.place.map === 'm1021')
  await part('txt_name').getByText('落霞原').waitFor()

  // the attack button starts the automatic fight against the wolves by the road, and ends it below
  await press(part('btn_attack'))
  await expect.poll(() => player.role.exp).toBeGreaterThan(0)

  // stops fighting among the wolves, with 1 life point before each bite
  await press(part('btn_attack'))
  travel(player, { map: 'm1021', x: 72, y: 27 })
  const isBitten = () => {
    if (player.isDead) return true
    player.hp = 1
    // without items the character can't heal itself or flee
    player.role.items = []
    // makes the wolves attack
    for (const wolf of player.inSight) if (wolf instanceof Monster && !wolf.isDead) wolf.suffer(0, player)
    return false
  }
  await expect.poll(isBitten).toBe(true)
  await page.getByText('击杀了您').waitFor()
  await press(page.getByRole('button', { name: '安全复活' }))
  await expect.poll(() => player.isDead).toBe(false)
  await page.getByText('击杀了您').waitFor({ state: 'detached' })

  await lead(play, 'up', () => player.place.map === 'm1011')
  await part('txt_name').getByText('青石城').waitFor()
  await expect.poll(async () => (await part('txt_pos').innerText()) === `${player.x},${player.y}`).toBe(true)

  const { role, link } = player
  await open()
  // on a computer the character may still be moving, and only stops when the connection is closed
  await expect.poll(() => link?.isOpen).toBe(false)
  const { place } = player
  await press(part('btnEnter').and(page.getByText('进入游戏')))
  await press(part('btnStart'))
  const returned = await playerOf(server, 'ann', link)
  expect(returned.role.id).toBe(role.id)
  expect(returned.place).toEqual(place)
  await expect.poll(() => part('txt_pos').innerText()).toBe(`${place.x},${place.y}`)
}

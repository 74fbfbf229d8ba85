// A guild from its founding to the dismissal of a member.
import { expect, test } from 'vitest'
import { give } from '../server/base/goods/bag'
import { addCoins, setLevel } from '../server/base/growth/character'
import { guildOf, memberOf } from '../server/base/people/guilds'
import { Position } from '../src/social/guild/positions'
import { begin, computer, openGame, type Play, visit } from './play'

/** A player with the level and the coins for guilds. */
async function richPlayer(play: Play, account: string) {
  const player = await begin(play, account)
  setLevel(player, 30)
  addCoins(player, 'bindMoney', 10_000)
  return player
}
const guildButton = ({ page }: Play) =>
  page.locator('.sys-btn').getByText('行会', { exact: true }).filter({ visible: true }).first()

test('two players, on a phone and a computer, found a guild, change positions, donate, and part', async () => {
  // the screens, and the server's players
  const ann = await openGame()
  const bob = await visit(ann.server, computer)
  await bob.open('?layout=pc')
  const annPlayer = await richPlayer(ann, 'ann')
  const bobPlayer = await richPlayer(bob, 'bob')
  const { game } = ann.server
  const guild = () => guildOf(game, annPlayer.id)
  // the token (行会令牌) that founding a guild costs
  give(annPlayer, '290901')

  // the second of two buttons with this name shows the systems in place of the skills
  await ann.part('btnChange').last().tap()
  await guildButton(ann).tap()
  // founds the guild
  await ann.part('btnCreate').tap()
  await ann.part('editName').fill('同心盟')
  await ann.part('btnCreate').last().tap()
  await expect.poll(() => guild()?.name).toBe('同心盟')

  await guildButton(bob).click()
  await bob.part('btnJoin').click()
  await expect.poll(() => guild()?.applicants).toEqual([bobPlayer.id])
  // accepts him on the tab of the members
  await ann.part('t1').tap()
  await ann.part('btnApply').tap()
  await ann.part('btnYes').tap()
  await expect.poll(() => guildOf(game, bobPlayer.id)).toBe(guild())
  await ann.part('btnClose').last().tap()

  const bobsRow = ann.page.locator('.card:visible', { hasText: bobPlayer.role.name })
  const choose = async (...labels: string[]) => {
    await bobsRow.tap()
    for (const name of labels) await ann.page.getByRole('button', { name, exact: true }).tap()
  }
  await choose('调整职位', '副会长')
  await expect.poll(() => memberOf(guild() as never, bobPlayer.id)?.rank).toBe(Position.VICE)

  // the same button begins to edit the notice, and saves it
  await bob.part('btnEidt').click()
  await bob.part('editNotice').fill('今晚八点集合')
  await bob.part('btnEidt').click()
  await bob.part('btnJuanxian').click()
  await bob.part('btnMoney').click()
  await expect.poll(() => guild()?.notice).toBe('今晚八点集合')
  // what one donation of coins earns
  await expect.poll(() => bobPlayer.role.contribution).toBe(20)
  await bob.part('btnClose').last().click()

  await choose('踢出行会', '确定')
  await expect.poll(() => guildOf(game, bobPlayer.id)).toBeUndefined()
  // without a guild, the window shows the list of guilds
  await bob.part('btnJoin').waitFor()
})

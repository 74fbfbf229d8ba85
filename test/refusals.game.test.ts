// Refusals and failures on the way into the world.
import { expect, test } from 'vitest'
import { messageShown, openGame, playerOf, signIn } from './play'

test('a refused name shows the reason in the form, and another one can be typed', async () => {
  const game = await openGame()
  const { part, server } = game
  // a character of another account has the first name
  const taken = { name: '云中客', account: 'bob', job: 0, sex: 1, lv: 1, exp: 0, created: 0 }
  server.game.store.kept.roles.s1r000009 = { ...taken, id: 's1r000009', map: 'm1011', x: 1, y: 1 } as never
  await signIn(game)
  await part('btnEnter').tap()
  for (const [name, text] of [
    ['云中客', '角色名称重复，请重新输入名称'],
    ['<b>', '角色名称含有敏感字符'],
  ] as const) {
    await part('edit').fill(name)
    await part('btnSubmit').tap()
    expect(await messageShown(game)).toBe(text)
    await part('btnSure').tap()
  }
  await part('edit').fill('云外客')
  await part('btnSubmit').tap()
  await playerOf(game.server, 'ann')
})

test('the player can try again after a failed or lost connection', async () => {
  const game = await openGame()
  const { part, server } = game
  await signIn(game)
  server.game.isRefusing = true
  await part('btnEnter').tap()
  expect(await messageShown(game)).toBe('无法连接服务器，请检查网络后重试')
  server.game.isRefusing = false
  await part('btnSure').tap()
  await part('btnSubmit').waitFor()

  server.game.isRefusing = true
  for (const link of server.game.links) link.cut()
  expect(await messageShown(game)).toBe('无法连接服务器，请检查网络后重试')
  server.game.isRefusing = false
  await part('btnSure').tap()
  await expect.poll(() => [...server.game.links].some(link => link.account)).toBe(true)
  await part('btnSubmit').tap()
  await playerOf(game.server, 'ann')
})

test('an installed client signs in through its channel, and shows why the login service refuses', async () => {
  const game = await openGame()
  const { part, context, server } = game
  server.game.account('kit').frozen = true
  // puts an installed client around the page, whose channel signs the player in as "kit"
  await context.addInitScript(() => {
    /** Sends the page a message of the client: a name, and data as JSON. */
    const call = (text: string) =>
      setTimeout(() =>
        (
          globalThis as unknown as { PfManger: { registerNativeCall(text: string): void } }
        ).PfManger.registerNativeCall(text),
      )
    Object.assign(globalThis, {
      nativeShell: {
        kind: 'android',
        notchHeight: () => 30,
        statusBarDirection: () => '0',
        isEmulator: () => false,
        exec(command: string) {
          const { func } = JSON.parse(command) as { func: string }
          if (func === 'clinetInit') call('pfInit|{"pid":"local"}')
          if (func === 'initSDK') call('pfLogin|{"account":"kit","token":"t"}')
        },
      },
    })
  })
  await game.open()
  expect(await messageShown(game)).toBe('账号被冻结，请联系客服')
  server.game.account('kit').frozen = false
  await part('btnSure').tap()
  // the first press signs in again, the second one enters
  await part('btnEnter').tap()
  await expect.poll(() => part('txtServerName').innerText()).toBe('青石城')
  await part('btnEnter').tap()
  await part('btnSubmit').waitFor()
})

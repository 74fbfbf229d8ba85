import { expect, test } from 'vitest'
import { openGame, playing, signIn, told } from './play'

test('a name that is taken is told where it was typed', async () => {
  const game = await openGame()
  const { part, server } = game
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
    expect(await told(game)).toBe(text)
    await part('btnSure').tap()
  }
  await part('edit').fill('云外客')
  await part('btnSubmit').tap()
  await playing(game.server, 'ann')
})

test('a line that breaks and a server that is down can be tried again', async () => {
  const game = await openGame()
  const { part, server } = game
  await signIn(game)
  server.game.refusing = true
  await part('btnEnter').tap()
  expect(await told(game)).toBe('无法连接服务器，请检查网络后重试')
  server.game.refusing = false
  await part('btnSure').tap()
  await part('btnSubmit').waitFor()

  server.game.refusing = true
  for (const link of server.game.links) link.cut()
  expect(await told(game)).toBe('无法连接服务器，请检查网络后重试')
  server.game.refusing = false
  await part('btnSure').tap()
  await expect.poll(() => [...server.game.links].some(link => link.account)).toBe(true)
  await part('btnSubmit').tap()
  await playing(game.server, 'ann')
})

test('a phone of a channel signs in by its kit and hears why the login service refuses', async () => {
  const game = await openGame()
  const { part, context, server } = game
  server.game.account('kit').frozen = true
  await context.addInitScript(() => {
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
  expect(await told(game)).toBe('账号被冻结，请联系客服')
  server.game.account('kit').frozen = false
  await part('btnSure').tap()
  // asks the login service again, then goes in
  await part('btnEnter').tap()
  await expect.poll(() => part('txtServerName').innerText()).toBe('青石城')
  await part('btnEnter').tap()
  await part('btnSubmit').waitFor()
})

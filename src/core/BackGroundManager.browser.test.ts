import { afterEach, expect, test, vi } from 'vitest'
import { loop } from '../engine/loop'
import { Node } from '../engine/Node'
import { BackGroundManager } from './BackGroundManager'
import { ConfigAPI } from './ConfigAPI'
import { ReConnectManager } from './net/ReConnectManager'

let hidden = false
const setHidden = (away: boolean) => {
  hidden = away
  document.dispatchEvent(new Event('visibilitychange'))
}

afterEach(() => vi.restoreAllMocks())

test('keeps the game running while the page is hidden', async () => {
  vi.spyOn(document, 'hidden', 'get').mockImplementation(() => hidden)
  vi.spyOn(console, 'log').mockReturnValue()
  const root = Node.root('Canvas')
  const manager = root.addComponent(BackGroundManager)
  setHidden(true)
  expect(ConfigAPI.isInBackground).toBe(true)
  await new Promise<void>(frame => {
    const end = loop.addStep(() => {
      end()
      frame()
    })
  })
  setHidden(false)
  expect(ConfigAPI.isInBackground).toBe(false)
  expect(manager.worker).toBeNull()

  setHidden(true)
  root.destroy()
  expect(manager.worker).toBeNull()
  setHidden(false)
  expect(ConfigAPI.isInBackground).toBe(true)
  ConfigAPI.isInBackground = false
})

test('notices at the start that the page was hidden while the game was loading', () => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  vi.spyOn(console, 'log').mockReturnValue()
  const root = Node.root('Canvas')
  const manager = root.addComponent(BackGroundManager)
  expect(ConfigAPI.isInBackground).toBe(true)
  expect(manager.worker).toEqual(expect.any(Function))
  root.destroy()
  ConfigAPI.isInBackground = false
})

test('reconnects when the device has a network again, while the scene exists', () => {
  const mend = vi.spyOn(ReConnectManager.prototype, 'onNetwork').mockReturnValue()
  const root = Node.root('Canvas')
  root.addComponent(BackGroundManager)
  window.dispatchEvent(new Event('online'))
  root.destroy()
  window.dispatchEvent(new Event('online'))
  expect(mend).toHaveBeenCalledTimes(1)
})

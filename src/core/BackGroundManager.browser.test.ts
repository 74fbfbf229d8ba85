import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { loop } from '../engine/loop'
import { Node } from '../engine/Node'
import { BackGroundManager } from './BackGroundManager'
import { ConfigAPI } from './ConfigAPI'
import { ReConnectManager } from './net/ReConnectManager'

const setHidden = (isHidden: boolean) => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden)
  document.dispatchEvent(new Event('visibilitychange'))
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue()
})
afterEach(() => {
  vi.restoreAllMocks()
  ConfigAPI.isInBackground = false
})

test('keeps the game running while the page is hidden', async () => {
  const root = Node.root('Canvas')
  const manager = root.addComponent(BackGroundManager)
  setHidden(true)
  expect(ConfigAPI.isInBackground).toBe(true)
  // waits for a frame
  await new Promise<void>(done => {
    const end = loop.addStep(() => {
      end()
      done()
    })
  })
  setHidden(false)
  expect(ConfigAPI.isInBackground).toBe(false)
  expect(manager.worker).toBeNull()
  root.destroy()
})

test('ends with its scene', () => {
  const root = Node.root('Canvas')
  const manager = root.addComponent(BackGroundManager)
  setHidden(true)
  root.destroy()
  expect(manager.worker).toBeNull()
  // nobody notices that the page is shown again
  setHidden(false)
  expect(ConfigAPI.isInBackground).toBe(true)
})

test('notices at the start that the page was hidden while the game was loading', () => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  const root = Node.root('Canvas')
  const manager = root.addComponent(BackGroundManager)
  expect(ConfigAPI.isInBackground).toBe(true)
  expect(manager.worker).toEqual(expect.any(Function))
  root.destroy()
})

test('reconnects when the device has a network again, while the scene exists', () => {
  const reconnect = vi.spyOn(ReConnectManager.prototype, 'onNetwork').mockReturnValue()
  const root = Node.root('Canvas')
  root.addComponent(BackGroundManager)
  window.dispatchEvent(new Event('online'))
  root.destroy()
  window.dispatchEvent(new Event('online'))
  expect(reconnect).toHaveBeenCalledTimes(1)
})

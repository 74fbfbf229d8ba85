import { afterEach, expect, test, vi } from 'vitest'
import { askAgain, urlOf } from './lostImages'
import { drawPicture } from './pictures'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
  document.body.replaceChildren()
})

test('an icon that was lost on its way is shown when the line is back', async () => {
  vi.useFakeTimers()
  let isBroken = true
  const asked: string[] = []
  class Wire {
    onload = () => {}
    onerror = () => {}
    set src(address: string) {
      asked.push(address)
      queueMicrotask(() => (isBroken ? this.onerror() : this.onload()))
    }
  }
  vi.stubGlobal('Image', Wire)
  const icon = document.body.appendChild(document.createElement('i'))
  drawPicture(icon, { icon: 'lost' })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(asked).toEqual(['/icons/lost.svg', '/icons/lost.svg?1', '/icons/lost.svg?2'])
  isBroken = false
  askAgain()
  await vi.advanceTimersByTimeAsync(0)
  expect(icon.style.getPropertyValue('--i')).toBe(urlOf('/icons/lost.svg?3'))
})

import { afterEach, expect, test, vi } from 'vitest'
import { retryMissing, urlOf } from './lostImages'
import { drawPicture } from './pictures'

afterEach(() => {
  vi.unstubAllGlobals()
  document.body.replaceChildren()
})

test('shows an icon that failed to load once it is available', async () => {
  let isThere = false
  const requested: string[] = []
  vi.stubGlobal('fetch', async (address: string) => {
    requested.push(address)
    return new Response('', { status: isThere ? 200 : 404 })
  })
  const icon = document.body.appendChild(document.createElement('i'))
  drawPicture(icon, { icon: 'lost' })
  await expect.poll(() => requested).toEqual(['/icons/lost.svg?again'])
  isThere = true
  retryMissing()
  await expect.poll(() => icon.style.getPropertyValue('--i')).toBe(urlOf('/icons/lost.svg?again'))
})

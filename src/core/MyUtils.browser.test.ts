import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { MyUtils } from './MyUtils'

test('copies a text even without permission for the clipboard', async () => {
  vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue(undefined as never)
  const copied: string[] = []
  document.addEventListener('copy', e => copied.push((e.target as HTMLTextAreaElement).value), { once: true })
  const button = document.createElement('button')
  button.textContent = '复制'
  button.onclick = () => MyUtils.Copy('JX2024')
  document.body.append(button)
  await userEvent.click(button)
  expect(copied).toEqual(['JX2024'])
  expect(document.querySelector('textarea')).toBeNull()
})

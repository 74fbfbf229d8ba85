import { expect, test } from 'vitest'
import { built, testWindows } from './panels/windows.fixture'

testWindows('ui')

test('tests the windows of every room', () => {
  const tested = [
    'ui',
    ...Object.keys(import.meta.glob('../*/windows.browser.test.ts')).map(file => file.split('/')[1]),
  ]
  const untested = built
    .filter(({ room }) => !tested.includes(room))
    .map(({ id, room }) => `${id} of ${room}`)
  expect(untested).toEqual([])
})

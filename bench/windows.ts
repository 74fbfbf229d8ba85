import { runInPage } from './page/run'

interface Times {
  short: number
  long: number
  window: number
}

export default async function windows() {
  const { short, long, window } = await runInPage<Times>('windows.ts')
  return [
    {
      name: 'opening a list of 500 entries',
      measured: `${long.toFixed(1)} ms`,
      compared: `one of 20: ${short.toFixed(1)} ms (${(long / short).toFixed(2)} x)`,
      limit: 'about the same (2 x)',
      within: long <= short * 2,
    },
    {
      name: 'opening a window with every kind of part',
      measured: `${window.toFixed(1)} ms`,
      compared: 'a frame of 16.7 ms',
      limit: 'under 50 ms',
      within: window < 50,
    },
  ]
}

// Measures whether a long list opens as fast as a short one.
import { runInPage } from './page/run'

export default async function lists() {
  const { short, long } = await runInPage<{ short: number; long: number }>('lists.ts')
  return [
    {
      name: 'opening a list of 500 entries',
      measured: `${long.toFixed(1)} ms`,
      compared: `one of 20 ${short.toFixed(1)} ms (${(long / short).toFixed(2)} x)`,
      limit: 'like it (1.5 x)',
      within: long <= short * 1.5,
    },
  ]
}

import { openGame } from './game'

const ROUNDS = 7
const middle = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 1] ?? 0

/** Opens and closes every window of the running game. */
export default async function windows() {
  const game = await openGame()
  try {
    // some are kept when they close, and some load a part of theirs at first
    for (let i = 0; i < 3; i++) await game.ask('windows', 1)
    const before = await game.counts()
    const spent = await game.ask('windows', ROUNDS)
    const after = await game.counts()

    const times = Object.entries(spent).map(([name, taken]) => ({ name, time: middle(taken) }))
    times.sort((a, b) => b.time - a.time)
    const [slowest] = times
    const quick = times.filter(({ time }) => time < 16).length
    const left = Object.entries(after).flatMap(([what, count]) => {
      const more = (count - (before[what] ?? 0)) / ROUNDS
      return more >= 1 ? `${more.toFixed(0)} ${what}` : []
    })
    return [
      {
        name: `opening any of ${times.length} windows`,
        measured: `${slowest?.time.toFixed(1)} ms at most (${slowest?.name})`,
        compared: `a frame of 16 ms, in which ${quick} open`,
        limit: 'under 50 ms, most under 16 ms',
        within: slowest !== undefined && slowest.time < 50 && quick > times.length / 2,
      },
      {
        name: 'left behind by all windows, opened and closed',
        measured: left.join(', ') || 'nothing',
        compared: `${before.elements} elements and ${before.listeners} listeners that stay`,
        limit: 'nothing',
        within: !left.length,
      },
    ]
  } finally {
    await game.end()
  }
}

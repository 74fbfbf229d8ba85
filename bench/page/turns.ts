import type { Work } from './run'

/** Something that is drawn anew each frame. */
export interface Scene {
  /** One whole frame: moves everything and draws it. */
  frame(t: number): void
}

declare const work: () => Promise<Work>

/** The browser counts the work of a script only from where it calls it. */
export const inTask = (work: () => void): Promise<void> =>
  new Promise((done, fail) => {
    setTimeout(() => {
      try {
        done(work())
      } catch (error) {
        fail(error)
      }
    })
  })

/** Of many times a low one: now and then something else comes in between. */
const undisturbed = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 2] ?? 0

/** Frames between two looks at the clock. */
const TURN = 10

/** The milliseconds that the script of a frame of each works, measured by turns. */
export async function compare(ours: Scene, bare: Scene): Promise<{ ours: number; bare: number }> {
  const scenes = { ours, bare }
  const times = { ours: [] as number[], bare: [] as number[] }
  for (let turn = 0; turn < 100; turn++) {
    for (const name of turn % 2 ? (['ours', 'bare'] as const) : (['bare', 'ours'] as const)) {
      const from = await work()
      await inTask(() => {
        for (let i = 0; i < TURN; i++) scenes[name].frame(turn * TURN + i)
      })
      const to = await work()
      // the compiler needs some turns to learn what matters
      if (turn >= 15) times[name].push((to.script - from.script) / TURN)
    }
  }
  return { ours: undisturbed(times.ours), bare: undisturbed(times.bare) }
}

import type { Work } from './run'

/** Something that draws frames. */
export interface Scene {
  /** Moves everything and draws it. `t` is the number of the frame. */
  frame(t: number): void
}

/** Reads the page's processor time. `run.ts` puts it on the page. */
declare const work: () => Promise<Work>

/** Runs a function in a separate task, since the browser only counts the script time of finished tasks. */
export const runInTask = (run: () => void): Promise<void> =>
  new Promise((done, fail) => {
    setTimeout(() => {
      try {
        done(run())
      } catch (error) {
        fail(error)
      }
    })
  })

/** The time of a frame without disturbances: the minimum if all frames are alike, else the lower quartile. */
const undisturbed = (times: number[], areAlike: boolean) =>
  times.sort((a, b) => a - b)[areAlike ? 0 : times.length >> 2] ?? 0

/** The number of frames that are measured together. */
const TURN = 10
/** The number of turns, each with frames of all scenes. */
const TURNS = 100
/** The first turns, which don't count, since the code isn't optimised yet. */
const WARM_UP = 15

/**
 * The script time of a frame of each scene in ms. The scenes take turns, so that disturbances affect all of them.
 * `areAlike`: all frames of a scene do the same work.
 */
export async function compare<Name extends string>(
  scenes: Readonly<Record<Name, Scene>>,
  { areAlike = false } = {},
): Promise<Record<Name, number>> {
  const measured = Object.entries<Scene>(scenes).map(([name, scene]) => ({
    name,
    scene,
    times: [] as number[],
  }))
  for (let turn = 0; turn < TURNS; turn++) {
    for (const { scene, times } of turn % 2 ? measured : measured.toReversed()) {
      const from = await work()
      await runInTask(() => {
        for (let i = 0; i < TURN; i++) scene.frame(turn * TURN + i)
      })
      const to = await work()
      if (turn >= WARM_UP) times.push((to.script - from.script) / TURN)
    }
  }
  return Object.fromEntries(
    measured.map(({ name, times }) => [name, undisturbed(times, areAlike)]),
  ) as Record<Name, number>
}

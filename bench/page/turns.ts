/** Something that is drawn anew each frame. */
export interface Scene {
  /** One whole frame: moves everything and draws it. */
  frame(t: number): void
}

/** What a frame takes while nothing else on the machine gets in its way: a low one of many times. */
const undisturbed = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 3] ?? 0

/** Browsers blur their clock, so it is read around several frames. */
const TURN = 10

/** The milliseconds that a frame of each takes, measured by turns. */
export async function compare(ours: Scene, bare: Scene): Promise<{ ours: number; bare: number }> {
  const scenes = { ours, bare }
  const times = { ours: [] as number[], bare: [] as number[] }
  for (let turn = 0; turn < 80; turn++) {
    for (const name of turn % 2 ? (['ours', 'bare'] as const) : (['bare', 'ours'] as const)) {
      const from = performance.now()
      for (let i = 0; i < TURN; i++) scenes[name].frame(turn * TURN + i)
      if (turn >= 20) times[name].push((performance.now() - from) / TURN)
      // the graphics card catches up, so that only the script is measured
      await new Promise(requestAnimationFrame)
    }
  }
  return { ours: undisturbed(times.ours), bare: undisturbed(times.bare) }
}

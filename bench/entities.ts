import { runInPage } from './page/run'

/** Compares 300 complete players on the map with the same sprites in plain PixiJS. */
export default async function entities() {
  const { ours, bare } = await runInPage<{ ours: number; bare: number }>('entities.ts')
  const share = ours / bare
  return [
    {
      name: 'script of a frame with 300 running players, dressed and with their plates',
      measured: `${ours.toFixed(2)} ms`,
      compared: `the same sprites in bare PixiJS ${bare.toFixed(2)} ms (${share.toFixed(2)} x)`,
      limit: 'at most 1.5 x',
      within: share <= 1.5,
    },
  ]
}

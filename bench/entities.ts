import { runInPage } from './page/run'

/** Whole players of the map, with all that they do in a frame, beside nothing but their sprites. */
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

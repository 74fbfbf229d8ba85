// A preview of recipes while you work on them. Each row is a recipe: a few poses in different directions, or moments of
// an effect.
//
//   npx tsx content/art/try.ts OUT.png wolf ox-general [zoom=2]
//   npx tsx content/art/try.ts OUT.png ice-wings on=2411+2200,2311+2300     worn by figures from content/figures
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import type { LayerOrder, ModelFrames } from '../../src/engine/frames'
import { ActionType } from '../../src/world/figures/CritterConst'
import { FRONT, times } from './recipe'
import { choose } from './recipes'
import type { Picture } from './studio/easel'
import { PNG, Studio } from './studio/Studio'

const figures = new URL('../figures/', import.meta.url)
const [out = 'try.png', ...words] = process.argv.slice(2)
const option = (name: string) => words.find(word => word.startsWith(`${name}=`))?.slice(name.length + 1)
/** The figures that wear what is shown, each as ids of layers joined by "+"; an empty text for none. */
const wearers = option('on')?.split(',') ?? ['']
// packed figures can't be enlarged, so what they wear isn't, either
const zoom = option('on') ? 1 : Number(option('zoom') ?? 1)
/** A moment of a move; directions count clockwise from the back (0) to the front (4), times go from 0 to 1. */
type Pose = readonly [action: number, direction: number, time: number]
/** The poses that are shown of a figure. */
const poses: readonly Pose[] = [
  [ActionType.Stand, 4, 0],
  [ActionType.Stand, 3, 0.5],
  [ActionType.WALK, 2, 0.25],
  [ActionType.WALK, 1, 0.625],
  [ActionType.Stand, 0, 0],
  [ActionType.ATTACK, 3, 0.2],
  [ActionType.ATTACK, 2, 0.6],
  [ActionType.HURTED, 4, 0],
  [ActionType.DIE, 3, 1],
]
/** Number of frames that are shown of an effect. */
const MOMENTS = 9

/** Pixels between two pictures. */
const GAP = 14
const studio = await Studio.open(2)
const order: LayerOrder = JSON.parse(readFileSync(new URL('order.json', figures), 'utf8'))

/** The picture of a packed model in this pose. */
async function loadPacked(id: string, [action, dir, t]: Pose, isLoop: boolean) {
  const layer = readdirSync(figures).find(name => existsSync(new URL(`${name}/${id}.json`, figures)))
  if (!layer) throw new Error(`No model ${id} in content/figures`)
  const model: ModelFrames = JSON.parse(readFileSync(new URL(`${layer}/${id}.json`, figures), 'utf8'))
  const drawn = model.actions[action]
  const frames = drawn?.dirs[dir] ?? []
  const moments = times({ frames: frames.length, loop: isLoop })
  // the first frame that isn't earlier; `- 0.01` leaves room for rounding
  const frame = frames[moments.findIndex(moment => moment >= t - 0.01)]
  if (!drawn || !frame?.w) return null
  const sheet = readFileSync(new URL(`${layer}/${drawn.sheet}.webp`, figures), 'base64')
  const data = await studio.withPage(page =>
    page.evaluate(
      async ([address, { x, y, w, h }]) => {
        const pen = new OffscreenCanvas(w, h).getContext('2d')
        pen?.drawImage(await createImageBitmap(await (await fetch(address)).blob()), -x, -y)
        const bytes = pen?.getImageData(0, 0, w, h).data ?? []
        let text = ''
        for (const byte of bytes) text += String.fromCharCode(byte)
        return btoa(text)
      },
      [`data:image/webp;base64,${sheet}`, frame] as const,
    ),
  )
  return { layer, picture: { w: frame.w, h: frame.h, dx: frame.dx, dy: frame.dy, data } }
}

const rows = await Promise.all(
  choose(words).flatMap(recipe =>
    wearers.map(async wearer => {
      const { canvas, moves, layer } = recipe
      const [width, height] = [Math.ceil(canvas.width * zoom), Math.ceil(canvas.height * zoom)]
      const feet = [canvas.feet[0] * zoom, canvas.feet[1] * zoom] as const
      const stand = moves[ActionType.Stand]
      const frames = stand && !recipe.turns ? times(stand) : []
      const every = Math.ceil(frames.length / MOMENTS)
      const moments = frames.filter((_, i) => i % every === 0).map((t): Pose => [ActionType.Stand, FRONT, t])
      const shown = recipe.turns ? poses.filter(([action]) => moves[action]) : moments
      const shots = shown.map(([action, dir, t]) => ({ uDir: dir, ...moves[action]?.at(t, dir) }))
      const ink = canvas.ink * Math.sqrt(zoom)
      const drawn = await studio.draw(
        { ...canvas, width, height, feet, scale: canvas.scale * zoom, ink },
        shots,
        3,
      )
      return Promise.all(
        drawn.map(async (picture, i): Promise<Picture[]> => {
          const pose = shown[i]
          if (!wearer || !pose) return [picture]
          const [action, dir] = pose
          const isLoop = moves[action]?.loop ?? false
          const worn = await Promise.all(wearer.split('+').map(id => loadPacked(id, pose, isLoop)))
          const rank: string[] = order[action]?.[dir] ?? []
          return [{ layer, picture }, ...worn.filter(part => part !== null)]
            .sort((a, b) => rank.indexOf(a.layer) - rank.indexOf(b.layer))
            .map(part => part.picture)
        }),
      )
    }),
  ),
)
// all rows below each other, with the feet of each row at the same height
let width = 1
let height = GAP
const allParts = rows.flatMap(stacks => {
  const pictures = stacks.flat()
  const feet = height + Math.max(...pictures.map(p => -p.dy))
  let x = GAP
  const placed = stacks.flatMap(stack => {
    const left = Math.min(...stack.map(p => p.dx))
    const parts = stack.map(picture => ({ x: x + picture.dx - left, y: feet + picture.dy, picture }))
    x += Math.max(...stack.map(p => p.dx + p.w)) - left + GAP
    return parts
  })
  width = Math.max(width, x)
  height = feet + Math.max(...pictures.map(p => p.dy + p.h)) + GAP
  return placed
})
writeFileSync(out, await studio.sheet(width, height, allParts, PNG, '#7c9a68'))
await studio.close()

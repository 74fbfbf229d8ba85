// Pictures of things, as they lie in bags: one file each, named as the design tables name their icon. Some windows show
// a few of them large, as the prize that one comes for.
//
//   npx tsx content/art/pictures.ts                       lists what there is
//   npx tsx content/art/pictures.ts ring_ gold-stack      the rings of all tiers, a single one, or a whole group
//   LOOK=/tmp/look.png npx tsx content/art/pictures.ts .. only one sheet with all of them, to look at
import { mkdirSync, writeFileSync } from 'node:fs'
import type { Canvas, Picture } from './studio/easel'
import { Studio } from './studio/Studio'
import type { Thing } from './thing'
import { prizes, things } from './things'

const SMALL = 96
/** What lies on the largest buttons: skills, and the way to the bosses. */
const ROUND = 144
const LARGE = 288
/** The part that is left free on each side. */
const MARGIN = 0.03

type Feet = Canvas['feet']

/** A solid is first drawn roughly, to see how much room it takes, then as large as it fits. */
async function draw(studio: Studio, thing: Thing, size: number): Promise<Picture> {
  const { name, shader, shot, halo = 0, outline } = thing
  const paper = { shader, width: size, height: size }
  const half = size / 2
  const room = size * (1 - 2 * MARGIN)
  const place = async (canvas: Canvas): Promise<Picture> => {
    const [picture] = await studio.draw(canvas, [shot])
    if (!picture?.w) throw new Error(`${name} shows nothing`)
    return { ...picture, dx: picture.dx + canvas.feet[0], dy: picture.dy + canvas.feet[1] }
  }
  if (outline) return place({ ...paper, feet: [half, half], scale: room, fine: 1, ink: 0, outline })
  const ROUGH = 30
  const { w, h, dx, dy } = await place({
    shader,
    width: 96,
    height: 96,
    feet: [48, 48],
    scale: ROUGH,
    fine: 1,
    ink: 1,
  })
  const light = (halo * size) / SMALL
  const zoom = (room - light) / Math.max(w - 1, h - 1)
  const feet: Feet = [half - (dx + w / 2 - 48) * zoom, half - (dy + h / 2 - 48) * zoom]
  const ink = 1.5 * Math.sqrt(size / SMALL)
  return place({ ...paper, feet, scale: ROUGH * zoom, fine: size > SMALL ? 2 : 3, ink, halo: light })
}

const asked = process.argv.slice(2)
const chosen = Object.entries(things).flatMap(([group, all]) =>
  all.filter(({ name }) => [group, name, name.replace(/_\w+$/, '_')].some(word => asked.includes(word))),
)

/** The pictures beside each other. */
async function look(studio: Studio, file: string) {
  const columns = Number(process.env.COLUMNS) || 12
  const size = Number(process.env.SIZE) || SMALL
  const parts = await Promise.all(
    chosen.map(async (thing, i) => {
      const picture = await draw(studio, thing, size)
      return {
        x: (i % columns) * size + picture.dx,
        y: Math.floor(i / columns) * size + picture.dy,
        picture,
      }
    }),
  )
  const rows = Math.ceil(chosen.length / columns)
  writeFileSync(file, await studio.sheet(columns * size, rows * size, parts, 0, '#24404a'))
}

async function make(studio: Studio, thing: Thing, folder: 'item' | 'prize' | 'button', size: number) {
  const picture = await draw(studio, thing, size)
  const image = await studio.sheet(size, size, [{ x: picture.dx, y: picture.dy, picture }], 0.8)
  const to = new URL(`../figures/${folder}/`, import.meta.url)
  mkdirSync(to, { recursive: true })
  writeFileSync(new URL(`${thing.name}.webp`, to), image)
}

if (!chosen.length)
  for (const [group, all] of Object.entries(things))
    console.log(`${group}: ${all.map(thing => thing.name).join(' ')}`)
else {
  const studio = await Studio.open(Number(process.env.HANDS) || 2)
  if (process.env.LOOK) await look(studio, process.env.LOOK)
  else {
    const large = chosen.filter(({ name }) => prizes.includes(name))
    await Promise.all([
      ...chosen.map(thing => {
        const isLarge = things.magic?.includes(thing) || thing.name === 'boss'
        return make(
          studio,
          thing,
          things.buttons?.includes(thing) ? 'button' : 'item',
          isLarge ? ROUND : SMALL,
        )
      }),
      ...large.map(thing => make(studio, thing, 'prize', LARGE)),
    ])
  }
  await studio.close()
}

// Draws the icons of things: one file each, with the icon's name in the design tables. A few of them are also drawn
// large, for windows that show them as a prize.
//
//   npx tsx content/art/pictures.ts                       lists all names
//   npx tsx content/art/pictures.ts ring_ gold-stack      draws the rings of all tiers, a single icon, or a whole group
//   LOOK=/tmp/look.png npx tsx content/art/pictures.ts .. only draws one sheet with all of them, as a preview
import { mkdirSync, writeFileSync } from 'node:fs'
import type { Canvas, Picture } from './studio/easel'
import { PNG, Studio } from './studio/Studio'
import type { Thing } from './thing'
import { prizes, things } from './things'

/** Width and height of icons, in pixels. */
const SMALL = 96
/** The same for the icons of the largest buttons: skills, and the list of bosses. */
const MEDIUM = 144
/** The same for prizes in windows. */
const LARGE = 288
/** The part of the width that stays free on each side. */
const MARGIN = 0.03

/** Width and height of the first, rough drawing of a solid thing, and its pixels for each unit of the model. */
const ROUGH = { size: 96, scale: 30 }

/** Draws an icon. Solid things are first drawn small, to find out their outline, then as large as they fit. */
async function draw(studio: Studio, thing: Thing, size: number): Promise<Picture> {
  const { name, shader, shot, halo = 0, outline } = thing
  /** Draws the thing; the picture's `dx` and `dy` are then counted from the corner of the canvas. */
  const drawOn = async (canvas: Omit<Canvas, 'shader'>): Promise<Picture> => {
    const [picture] = await studio.draw({ ...canvas, shader }, [shot])
    if (!picture?.w) throw new Error(`${name} shows nothing`)
    return { ...picture, dx: picture.dx + canvas.feet[0], dy: picture.dy + canvas.feet[1] }
  }
  const half = size / 2
  const room = size * (1 - 2 * MARGIN)
  if (outline)
    return drawOn({ width: size, height: size, feet: [half, half], scale: room, fine: 1, ink: 0, outline })

  const roughHalf = ROUGH.size / 2
  const { w, h, dx, dy } = await drawOn({
    width: ROUGH.size,
    height: ROUGH.size,
    feet: [roughHalf, roughHalf],
    scale: ROUGH.scale,
    fine: 1,
    ink: 1,
  })
  const light = (halo * size) / SMALL
  // `- 1`, because the outline is part of the rough drawing, and hardly grows with the thing
  const zoom = (room - light) / Math.max(w - 1, h - 1)
  return drawOn({
    width: size,
    height: size,
    // moves the middle of the thing to the middle of the icon
    feet: [half - (dx + w / 2 - roughHalf) * zoom, half - (dy + h / 2 - roughHalf) * zoom],
    scale: ROUGH.scale * zoom,
    // large pictures need fewer samples for each pixel
    fine: size > SMALL ? 2 : 3,
    ink: 1.5 * Math.sqrt(size / SMALL),
    halo: light,
  })
}

const words = process.argv.slice(2)
/** The things that the words name: by their group, their name, or its start, such as `ring_` for `ring_3b`. */
const chosen = Object.entries(things).flatMap(([group, all]) =>
  all.filter(({ name }) => [group, name, name.replace(/_\w+$/, '_')].some(word => words.includes(word))),
)

/** Draws all chosen icons next to each other on one sheet. */
async function drawPreview(studio: Studio, file: string) {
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
  writeFileSync(file, await studio.sheet(columns * size, rows * size, parts, PNG, '#24404a'))
}

/** Draws an icon and writes its file. */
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
  if (process.env.LOOK) await drawPreview(studio, process.env.LOOK)
  else {
    const chosenPrizes = chosen.filter(({ name }) => prizes.includes(name))
    await Promise.all([
      ...chosen.map(thing => {
        const folder = things.buttons?.includes(thing) ? 'button' : 'item'
        const isOnLargeButton = things.magic?.includes(thing) || thing.name === 'boss'
        return make(studio, thing, folder, isOnLargeButton ? MEDIUM : SMALL)
      }),
      ...chosenPrizes.map(thing => make(studio, thing, 'prize', LARGE)),
    ])
  }
  await studio.close()
}

// Draws the pictures of a map: npx tsx content/maps/draw.ts <map id> [left,top,far ...]
//
// With places (in cells), it only draws previews of these into dist/maps. `far` is how many times further away the
// camera is: `0,0,4` shows most of a map.
import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright'
import { openStudio } from '../art/studio/openStudio'
import { TILE } from './file'
import type * as studio from './studio/page'
import { CELL, CELL_HEIGHT } from './Terrain'

declare global {
  var mapStudio: typeof studio
}

/** Width and height of the square that is painted at once, in pixels: two tiles by two. */
const BLOCK = 2 * TILE
const TYPE = 'image/jpeg'
const QUALITY = 0.64
/** What players see at once. */
const SCREEN = { width: 1334, height: 750 }

const decode = (base64: string) => Buffer.from(base64, 'base64')

/** Draws a screenful of the map, as players see it from that place. */
async function drawPreview(page: Page, id: string, left: number, top: number, far: number): Promise<void> {
  const start = performance.now()
  const area = { x: left * CELL, y: top * CELL_HEIGHT, ...SCREEN, type: 'image/png', quality: 1, far }
  const [picture = ''] = await page.evaluate(part => mapStudio.tiles(part), area)
  mkdirSync('dist/maps', { recursive: true })
  writeFileSync(`dist/maps/${id}_${left}_${top}.png`, decode(picture))
  console.log(`${id} at ${left}, ${top}: ${Math.round(performance.now() - start)} ms`)
}

/** Draws all tiles and the small picture, and replaces those of before. */
async function drawMap(page: Page, id: string): Promise<void> {
  const size = await page.evaluate(([map, block]) => mapStudio.open(map, block, block), [id, BLOCK] as const)
  const pictures = new Map<string, Buffer>()
  for (let y = 0; y < size.height; y += BLOCK)
    for (let x = 0; x < size.width; x += BLOCK) {
      const area = { x, y, width: TILE, height: TILE, type: TYPE, quality: QUALITY }
      const tiles = await page.evaluate(part => mapStudio.tiles(part), area)
      for (const [i, tile] of tiles.entries()) {
        const [column, row] = [x / TILE + (i % 2), y / TILE + Math.floor(i / 2)]
        // the last blocks reach over the edge of the map
        if (column * TILE < size.width && row * TILE < size.height)
          pictures.set(`r${row + 1}_c${column + 1}.jpg`, decode(tile))
      }
      console.log(`${id}: ${x}, ${y} of ${size.width}, ${size.height}`)
    }
  const small = await page.evaluate(([type, quality]) => mapStudio.smallPicture(type, quality), [
    TYPE,
    QUALITY,
  ] as const)
  pictures.set('small.jpg', decode(small))

  // the name of the folder is the plan's `res`: the id without its "m"
  const folder = join(import.meta.dirname, 'pictures', id.slice(1))
  // the old pictures stay until all new ones are there
  rmSync(folder, { recursive: true, force: true })
  mkdirSync(folder, { recursive: true })
  for (const [name, picture] of pictures) writeFileSync(join(folder, name), picture)
  const total = [...pictures.values()].reduce((sum, picture) => sum + picture.length, 0)
  console.log(`${id}: ${size.width} x ${size.height}, ${Math.round(total / 1024)} kB`)
}

const [mapId, ...places] = process.argv.slice(2)
if (!mapId) throw new Error('Which map?')
const { page: studioPage, close } = await openStudio(join(import.meta.dirname, 'studio/page.ts'), 'mapStudio')
try {
  if (places.length)
    await studioPage.evaluate(([id, { width, height }]) => mapStudio.open(id, width, height), [
      mapId,
      SCREEN,
    ] as const)
  else await drawMap(studioPage, mapId)
  for (const place of places) {
    const [left = 0, top = 0, far = 1] = place.split(',').map(Number)
    await drawPreview(studioPage, mapId, left, top, far)
  }
} finally {
  await close()
}

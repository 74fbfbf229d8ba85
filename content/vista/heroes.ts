// Draws the characters as they stand before the game, large: npx tsx content/vista/heroes.ts [warrior-man ...]
import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { recipes } from '../art/heroes'
import { Studio } from '../art/studio/Studio'

/** What each job holds; the order of the jobs is that of their numbers. */
const weapons = { warrior: 'sabre', mage: 'staff', taoist: 'jade-sword' }
const sexes = ['woman', 'man']
/** How much larger than on the map. */
const SIZE = 4.6
const FRONT = 4

const out = process.env.OUT ?? join(import.meta.dirname, '../../src/platform/pictures')
const wanted = process.argv.slice(2)
const studio = await Studio.open(Number(process.env.HANDS) || 2)

async function draw(name: string) {
  const recipe = recipes.find(r => r.name === name)
  if (!recipe) throw new Error(`No recipe ${name}`)
  const { canvas, moves } = recipe
  const large = {
    ...canvas,
    width: Math.round(canvas.width * SIZE),
    height: Math.round(canvas.height * SIZE),
    feet: [canvas.feet[0] * SIZE, canvas.feet[1] * SIZE] as const,
    scale: canvas.scale * SIZE,
    ink: canvas.ink * SIZE,
  }
  const [picture] = await studio.draw(large, [{ uDir: FRONT, ...moves[0]?.at(0, FRONT) }], 1)
  if (!picture) throw new Error(`${name} was not drawn`)
  return picture
}

mkdirSync(out, { recursive: true })
for (const [job, [jobName, weapon]] of Object.entries(weapons).entries())
  for (const [sex, sexName] of sexes.entries()) {
    const name = `${jobName}-${sexName}`
    if (wanted.length && !wanted.includes(name)) continue
    const layers = await Promise.all([name, `hair-${sexName}`, weapon].map(draw))
    // all stand in the middle of pictures of one size, so that they can take each other's place
    const width = Math.round(150 * SIZE)
    const height = Math.round(136 * SIZE)
    const parts = layers.map(picture => ({
      x: Math.round(width / 2 + picture.dx),
      y: Math.round(height - 8 * SIZE + picture.dy),
      picture,
    }))
    const bytes = await studio.sheet(width, height, parts, 0.8, 'transparent')
    writeFileSync(join(out, `hero${job}${sex}.webp`), bytes)
    console.log(`${name}: ${Math.round(bytes.length / 1024)} kB`)
  }
await studio.close()

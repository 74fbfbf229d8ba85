// Draws figures and effects from their recipes into content/figures.
//
//   npx tsx content/art/make.ts                 lists all recipes
//   npx tsx content/art/make.ts wolf 2411       draws one by its name and one by its id
//   npx tsx content/art/make.ts monsters        draws a whole group
//
// HANDS=2 limits how many browsers draw at the same time. `try.ts` shows a few pictures of a recipe without packing
// them, `show.ts` shows the packed ones.
import { writeLayerOrder } from './heroes'
import { make } from './pack'
import { choose, groups } from './recipes'
import { Studio } from './studio/Studio'

const words = process.argv.slice(2)
const chosen = choose(words)
// the order of a player's layers depends on his moves, so it is written together with them
if (words.includes('heroes')) writeLayerOrder()
if (chosen.length) {
  const studio = await Studio.open()
  for (const recipe of chosen) await make(studio, recipe)
  await studio.close()
} else
  for (const [group, recipes] of Object.entries(groups))
    console.log(`${group}: ${recipes.map(r => `${r.name} (${r.id})`).join(', ')}`)

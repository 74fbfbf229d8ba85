// Draws figures and effects anew from their recipes into content/figures.
//
//   npx tsx content/art/make.ts                 lists what there is
//   npx tsx content/art/make.ts wolf 2411       one by name, one by id
//   npx tsx content/art/make.ts monsters        a whole group
//
// HANDS=2 limits how many browsers draw side by side. `try.ts` shows a few pictures of a recipe without packing
// them, `show.ts` lays out what is packed.
import { writeOrder } from './heroes'
import { make } from './pack'
import { choose, groups } from './recipes'
import { Studio } from './studio/Studio'

const asked = process.argv.slice(2)
const chosen = choose(asked)
if (asked.includes('heroes')) writeOrder()
if (chosen.length) {
  const studio = await Studio.open()
  for (const recipe of chosen) await make(studio, recipe)
  await studio.close()
} else
  for (const [group, recipes] of Object.entries(groups))
    console.log(`${group}: ${recipes.map(r => `${r.name} (${r.id})`).join(', ')}`)

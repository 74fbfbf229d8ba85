// All recipes by group, and how the command line selects them: by group, name or id.
import { ancients, holyBeasts } from './ancients'
import { beasts } from './beasts'
import { bosses } from './bosses'
import { largePets, mapThings, monsters, partners, people, pets } from './creatures'
import { effects } from './effects'
import { fashions, glimpses } from './fashions'
import { folk } from './folk'
import * as heroes from './heroes'
import { hoarders } from './hoarders'
import { lords } from './lords'
import { palaces } from './palaces'
import type { Recipe } from './recipe'
import { relics } from './relics'
import { titles } from './titles'
import { wayside } from './wayside'

export const groups: Record<string, Recipe[]> = {
  heroes: heroes.recipes,
  large: heroes.large,
  fashions: [...fashions, ...fashions.map(fashion => heroes.enlarged(fashion)), ...glimpses],
  // monsters of the first ten levels, then animals and upright monsters of the later hunting grounds
  monsters,
  beasts,
  folk,
  // bosses of the first levels and of high ones, then those of the lands that open last, of the palaces of the trigrams,
  // and of the rooms full of treasure
  bosses,
  lords,
  ancients,
  palaces,
  hoarders,
  people: [...people, ...wayside],
  things: mapThings,
  pets,
  partners,
  largePets,
  holyBeasts,
  effects,
  titles,
  relics,
}

/** The recipes that these words name. */
export const choose = (words: string[]) =>
  Object.entries(groups).flatMap(([group, recipes]) =>
    recipes.filter(recipe => [group, recipe.id, recipe.name].some(name => words.includes(name))),
  )

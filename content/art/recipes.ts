// All recipes by group, and how the command line asks for them: by name, id or group.
import { monsters, people, pets, things } from './creatures'
import { effects } from './effects'
import * as heroes from './heroes'
import type { Recipe } from './recipe'
import { relics } from './relics'

export const groups: Record<string, Recipe[]> = {
  heroes: heroes.recipes,
  large: heroes.large,
  monsters,
  people,
  things,
  pets,
  effects,
  relics,
}

export const choose = (asked: string[]) =>
  Object.entries(groups).flatMap(([group, recipes]) =>
    recipes.filter(recipe => [group, recipe.id, recipe.name].some(name => asked.includes(name))),
  )

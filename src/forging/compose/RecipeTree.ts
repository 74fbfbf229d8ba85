import { rows } from '../../core/rowQueries'
import { itemLevelAt, ownStanding } from './recipes'
import { isOpenTo } from './rules'
import { type ComposeRow, FORGED } from './tables'

export interface Part {
  key: number
  name: string
  recipes: ComposeRow[]
}
export interface Group {
  key: number
  name: string
  parts: Part[]
}

/** The recipes of one page: groups, their parts, and the recipes in them. */
export class RecipeTree {
  groups: Group[] = []
  /** What was worn when a recipe closed: taking it off doesn't open the recipe again. */
  readonly #closedBy = new Map<string, number>()

  /** Open recipes, and those that the page has shown before: nothing vanishes under the player's finger. */
  build(): void {
    const before = new Set(this.groups.flatMap(({ parts }) => parts.flatMap(({ recipes }) => recipes)))
    const who = ownStanding()
    const groups = new Map<number, Group>()
    for (const row of rows('ComposeCfg')) {
      const { sortIndex, subSortIndex, typeName = '', typeName2 = '' } = row
      if (row.type === FORGED || row.isShow !== 1 || !sortIndex || !subSortIndex) continue
      const isOpen = isOpenTo(row, who) && !this.isOutgrown(row)
      if (!isOpen && !before.has(row)) continue
      const group = groups.get(sortIndex) ?? { key: sortIndex, name: typeName, parts: [] }
      groups.set(sortIndex, group)
      let part = group.parts.find(({ key }) => key === subSortIndex)
      if (!part) group.parts.push((part = { key: subSortIndex, name: typeName2, recipes: [] }))
      part.recipes.push(row)
    }
    this.groups = [...groups.values()].sort((a, b) => a.key - b.key)
    for (const { parts } of this.groups) {
      parts.sort((a, b) => a.key - b.key)
      for (const { recipes } of parts) recipes.sort((a, b) => (a.index ?? 0) - (b.index ?? 0))
    }
  }

  /** Something better is worn, or was while this page has been there. */
  isOutgrown({ id, conditions, closeEquipLv }: ComposeRow): boolean {
    if (!conditions || !closeEquipLv) return false
    const [container, slot, most] = closeEquipLv
    const worn = itemLevelAt(container, slot)
    if (worn === undefined) return (this.#closedBy.get(id) ?? Number.NEGATIVE_INFINITY) > most
    if (worn > most) this.#closedBy.set(id, worn)
    return worn > most
  }

  find(id: string): { group: Group; part: Part; recipe: ComposeRow } | undefined {
    for (const group of this.groups)
      for (const part of group.parts) {
        const recipe = part.recipes.find(row => row.id === id)
        if (recipe) return { group, part, recipe }
      }
    return undefined
  }
}

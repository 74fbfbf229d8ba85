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

/** The recipes of the furnace's page in groups and subgroups (`Part`). */
export class RecipeTree {
  groups: Group[] = []
  /** The `itemLv` of worn pieces that closed a recipe: taking the piece off doesn't open the recipe again. */
  readonly #closedBy = new Map<string, number>()

  /**
   * Collects the open recipes. Those that the page has shown already stay, so that nothing disappears while it is open.
   */
  build(): void {
    const before = new Set(this.groups.flatMap(({ parts }) => parts.flatMap(({ recipes }) => recipes)))
    const standing = ownStanding()
    const groups = new Map<number, Group>()
    for (const row of rows('ComposeCfg')) {
      const { sortIndex, subSortIndex, typeName = '', typeName2 = '' } = row
      if (row.type === FORGED || row.isShow !== 1 || !sortIndex || !subSortIndex) continue
      const isOpen = isOpenTo(row, standing) && !this.isOutgrown(row)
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

  /** Whether the player wears something better than the recipe's product, or did since the page was opened. */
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

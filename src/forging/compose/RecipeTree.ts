import { rows } from '../../core/rowQueries'
import { itemLevelAt, ownStanding } from './recipes'
import { isOpenTo } from './rules'
import { type ComposeRow, FORGED } from './tables'

export interface Subgroup {
  key: number
  name: string
  recipes: ComposeRow[]
}
export interface Group {
  key: number
  name: string
  subgroups: Subgroup[]
}

/** The recipes of the furnace's page in groups and subgroups. */
export class RecipeTree {
  groups: Group[] = []
  /** The ids of recipes that a better worn piece has closed. They stay closed while its slot is empty. */
  readonly #outgrown = new Set<string>()

  /**
   * Collects the open recipes. Those that the page has shown already stay, so that nothing disappears while it is open.
   */
  build(): void {
    const shownBefore = new Set(
      this.groups.flatMap(({ subgroups }) => subgroups.flatMap(({ recipes }) => recipes)),
    )
    const standing = ownStanding()
    const groups = new Map<number, Group>()
    for (const row of rows('ComposeCfg')) {
      const { sortIndex, subSortIndex, typeName = '', typeName2 = '' } = row
      if (row.type === FORGED || row.isShow !== 1 || !sortIndex || !subSortIndex) continue
      const isOpen = isOpenTo(row, standing) && !this.isOutgrown(row)
      if (!isOpen && !shownBefore.has(row)) continue
      const group = groups.get(sortIndex) ?? { key: sortIndex, name: typeName, subgroups: [] }
      groups.set(sortIndex, group)
      const known = group.subgroups.find(({ key }) => key === subSortIndex)
      const subgroup = known ?? { key: subSortIndex, name: typeName2, recipes: [] }
      if (!known) group.subgroups.push(subgroup)
      subgroup.recipes.push(row)
    }
    this.groups = [...groups.values()].sort((a, b) => a.key - b.key)
    for (const { subgroups } of this.groups) {
      subgroups.sort((a, b) => a.key - b.key)
      for (const { recipes } of subgroups) recipes.sort((a, b) => (a.index ?? 0) - (b.index ?? 0))
    }
  }

  /** Whether the worn piece is too good for the recipe. If the slot is empty, the piece that was there before counts. */
  isOutgrown({ id, conditions, closeEquipLv }: ComposeRow): boolean {
    if (!conditions || !closeEquipLv) return false
    const [container, slot, highestLv] = closeEquipLv
    const wornLv = itemLevelAt(container, slot)
    if (wornLv === undefined) return this.#outgrown.has(id)
    if (wornLv > highestLv) this.#outgrown.add(id)
    return wornLv > highestLv
  }

  find(id: string): { group: Group; subgroup: Subgroup; recipe: ComposeRow } | undefined {
    for (const group of this.groups)
      for (const subgroup of group.subgroups) {
        const recipe = subgroup.recipes.find(row => row.id === id)
        if (recipe) return { group, subgroup, recipe }
      }
    return undefined
  }
}

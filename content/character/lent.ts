// Dresses and pets that one has for some days only: a taste of what else there is. More of the same adds its days.
import { fashions, pets } from './wardrobe'

interface Lent {
  /** The thing that brings it. */
  item: string
  days: number
}
const find = <T extends { id: string }>(all: readonly T[], id: string): T => {
  const one = all.find(other => other.id === id)
  if (!one) throw new Error(`nobody lends ${id}`)
  return one
}

export const lentDress: Lent & { look: (typeof fashions)[number] } = {
  item: '300351',
  days: 3,
  look: find(fashions, '104'),
}
export const lentPet: Lent & { look: (typeof pets)[number] } = {
  item: '300651',
  days: 1,
  look: find(pets, '3'),
}

// Fashions and pets that players can try for some days. Using the item again adds its days.
import { fashions, pets } from './wardrobe'

interface Lent {
  /** The id of the item that gives it. */
  item: string
  days: number
}
const find = <T extends { id: string }>(all: readonly T[], id: string): T => {
  const look = all.find(other => other.id === id)
  if (!look) throw new Error(`nobody lends ${id}`)
  return look
}

/** The dress 霓裳羽衣. */
export const lentDress: Lent & { look: (typeof fashions)[number] } = {
  item: '300351',
  days: 3,
  look: find(fashions, '104'),
}
/** The pet 月兔. */
export const lentPet: Lent & { look: (typeof pets)[number] } = {
  item: '300651',
  days: 1,
  look: find(pets, '3'),
}

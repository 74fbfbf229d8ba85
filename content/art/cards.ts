// The frames of the cards in the codex, one for each grade. The game puts a creature's head into them.
import { type Colors, dyes, seen, solid, type Thing } from './thing'

/** The colours of the grades: copper, silver, blue steel, violet with gold, red with gold. */
const grades: readonly Colors[] = [
  ['#6a5a3c', '#d8a468', '#8fd87c', '#4a3420'],
  ['#2f6a58', '#d4e4e0', '#5fe8a0', '#34484c'],
  ['#244c94', '#b8d4f4', '#5fc4ff', '#24345c'],
  ['#5a2a8c', '#e4c8ff', '#d88aff', '#3a1c58'],
  ['#a01c24', '#ffc23a', '#ff6a3a', '#4a1014'],
]
export const cards: Thing[] = grades.flatMap((colors, i) =>
  // the cards of bosses have a "b" behind their name
  ['', 'b'].map(suffix => ({
    name: `card-${i + 1}${suffix}`,
    shader: solid('card', { GRADE: i + 1, ...(suffix && { BOSS: 1 }) }),
    shot: { ...dyes(colors), ...seen([-0.2, 0, 0]) },
  })),
)

// Experience pills: for an hour of play each kill gives two or three times as much experience.
interface Pill {
  id: string
  /** By how much the experience of a kill is multiplied. */
  factor: number
  name: string
  quality: number
  /** The increase, as the tip says it. */
  adds: string
  /** Where players get the pill besides buying it, as the tip says it. */
  from: string
}

/** Minutes of play for which a pill works. */
export const PILL_MINUTES = 60

export const pills: readonly Pill[] = [
  {
    id: '290602',
    factor: 2,
    name: '二倍经验丹',
    quality: 4,
    adds: '一倍',
    from: '冲级豪礼、周末狩猎',
  },
  {
    id: '290603',
    factor: 3,
    name: '三倍经验丹',
    quality: 5,
    adds: '两倍',
    from: '捷足先登、沙城城主赏赐',
  },
]
export const [DOUBLE_PILL, TRIPLE_PILL] = pills.map(({ id }) => id) as [string, string]

/** The buff that shows that a pill works. Clients read the factor from its name. */
export const buffOf = (factor: number): string => `jingyandan_${factor}bei`

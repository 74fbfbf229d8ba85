interface Place {
  place: number
  /** The cents that it takes at least, and those of its holder. */
  least: number
  held: number
}

/** The cents that are lacking for the place before one's own; 0 for the first. */
export function gapTo(places: readonly Place[], own: number, place: number): number {
  const before = places.find(one => one.place === place - 1)
  return before ? Math.max(0, (before.held || before.least) - own) : 0
}

interface Place {
  place: number
  /** The minimum for the place in cents. */
  minimum: number
  /** The cents of its holder; 0 without one. */
  holderCents: number
}

/** The cents that a player lacks for the place before his own; 0 for the first place. */
export function gapToNextPlace(places: readonly Place[], ownCents: number, ownPlace: number): number {
  const next = places.find(({ place }) => place === ownPlace - 1)
  return next ? Math.max(0, (next.holderCents || next.minimum) - ownCents) : 0
}

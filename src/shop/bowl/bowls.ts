// The pictures of the bowl: the plain one, and the upgraded one.
import gold from './gold.svg'
import bronze from './plain.svg'

export const plainBowl = { image: bronze }
export const upgradedBowl = { image: gold }

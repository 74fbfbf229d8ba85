// The bowl as everybody has it, and upgraded.
import gold from './gold.svg'
import bronze from './plain.svg'

export const plain = { image: bronze }
export const golden = { image: gold }

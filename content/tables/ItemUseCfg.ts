import { boxOf } from '../drops'
import { grounds } from '../grounds'
import { rows } from '../rows'

// What is offered to the player as soon as it comes.
const offer = (id: string, minlevel = 1) => ({ id, minlevel, master: 3 })

export default rows('ItemUseCfg', { points: { id: 'ItemCfg' } }, [
  { ...offer('290601'), autoUse: 5 },
  { ...offer('290701'), autoUse: 5 },
  { ...offer('290801'), autoUse: 5 },
  { ...offer('290802'), autoUse: 5 },
  ...grounds.map((_, i) => ({ ...offer(boxOf(i + 1), Math.max(1, i * 10)), levelUpCheck: 1 as const })),
])

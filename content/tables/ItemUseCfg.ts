import { rows } from '../rows'

// What is offered to the player as soon as it comes. It uses itself: an offer that waits for somebody would keep better
// gear waiting behind it. Boxes, which want a choice, have a red dot in the bag.
const offer = (id: string) => ({ id, master: 3, autoUse: 5 })

export default rows('ItemUseCfg', { points: { id: 'ItemCfg' } }, [
  offer('290601'),
  offer('290701'),
  offer('290801'),
  offer('290802'),
])

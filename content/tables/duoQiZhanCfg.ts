import { flagPrizes, flagSpoils, goalPrize, goals } from '../pvp/wars'
import { rows } from '../rows'

export default rows('duoQiZhanCfg', [
  // what the page of the battle shows
  { id: '0', items: flagSpoils(1) },
  ...flagPrizes.map((_, i) => ({ id: `place${i + 1}`, place: i + 1, items: flagSpoils(i + 1) })),
  ...goals.map(goal => ({ id: `goal${goal}`, goal, items: goalPrize(goal) })),
])

// The prizes of the battle for the flags (夺旗战): by the place of the guild, and for a player's points.
import { flagPrizes, flagSpoils, goalPrize, goals } from '../pvp/wars'
import { rows } from '../rows'

export default rows('duoQiZhanCfg', [
  // the prizes that the page of the battle shows
  { id: '0', items: flagSpoils(1) },
  ...flagPrizes.map((_, i) => ({ id: `place${i + 1}`, place: i + 1, items: flagSpoils(i + 1) })),
  ...goals.map(goal => ({ id: `goal${goal}`, goal, items: goalPrize(goal) })),
])

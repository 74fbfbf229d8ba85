// What happens to those who are in a contest, whichever it is.
import { contestOf, contestsOf, disband } from './Contest'
import { feature } from './feature'
import { notify } from './people'
import { Player } from './world/Player'

export default feature({
  arrived(player) {
    const own = contestOf(player)
    if (own && own.region !== player.region) own.dismiss(player)
    const here = [...contestsOf(player.game)].find(({ region }) => region === player.region)
    if (here) here.welcome(player)
    else disband(player)
  },
  left(player) {
    player.camp = undefined
  },

  /** A contest that has ended with the server cost nothing; who was in it should know. */
  ready(player) {
    const { role } = player
    const own = contestOf(player)
    if (!role.contest || own) return
    notify(player, 'e_contest_void', role.contest)
    delete role.contest
  },

  killed(victim, killer) {
    if (victim instanceof Player)
      contestOf(victim)?.bury(victim, killer instanceof Player ? killer : undefined)
  },

  second(game) {
    for (const contest of [...contestsOf(game)]) game.guard(contest.name, () => contest.tend())
  },
})

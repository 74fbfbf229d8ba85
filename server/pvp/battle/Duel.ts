import { DUEL_SECONDS, duel, duelField, fightPrize, terraces, tierAt } from '../../../content/pvp/arenas'
import { ProtoId } from '../../../protocol/ids'
import { Contest, type Entrant } from '../../base/fights/Contest'
import { sendMail } from '../../base/goods/mail'
import { distance } from '../../world/cells'
import type { Player } from '../../world/Player'
import { outcomeOf, single } from './league'
import { resultCode } from './standings'
import { tellArena } from './state'

/** Within this many cells of the middle a player seeks the fight, which decides between two equal players. */
const MIDDLE = 10
const MIDDLE_BONUS = 0.001
/** The result of a player who is unhurt and hasn't died: one for each. */
const BEST_RESULT = 2

/** A duel (王者对决). Each player revives once. It ends with the second death, or when its time is over. */
export class Duel extends Contest {
  readonly name = duel.name
  readonly map = duelField.map
  protected override readonly fightMs = DUEL_SECONDS * 1_000
  protected override readonly lives = 1
  /** The step in the league that is shown for a bot. */
  step = 0

  protected startOf({ camp }: Entrant) {
    const [x, y] = terraces[camp === 'red' ? 0 : 1]
    return { x, y }
  }

  protected report(player: Player, entrant: Entrant): void {
    player.send(ProtoId.S_146, {
      time: this.endDate,
      canUseTime: this.wait,
      score: entrant.kills,
      lifeCount: this.livesOf(entrant),
      dataMsg: [...this.entrants.values()].flatMap(each => {
        const fighter = this.playerOf(each)
        if (!fighter) return []
        const { rank, level, star } = tierAt(fighter.isBot ? this.step : single.of(fighter).step)
        return {
          name: fighter.fullName,
          rank,
          level,
          lives: this.livesOf(each),
          star,
        }
      }),
    })
  }

  /** What decides the duel, in this order: leaving, deaths, life left, and nearness to the middle. */
  #resultOf(entrant: Entrant): number {
    const player = this.playerOf(entrant)
    if (!player || !this.isIn(entrant)) return -1
    const [x, y] = duelField.middle
    const bonus = distance(player, { x, y }) <= MIDDLE ? MIDDLE_BONUS : 0
    return (player.isDead ? 0 : player.hp / player.force.maxHp) + (entrant.deaths ? 0 : 1) + bonus
  }

  protected settle(): void {
    const all = [...this.entrants.values()]
    const best = Math.max(...all.map(entrant => this.#resultOf(entrant)))
    const isEven = all.every(entrant => this.#resultOf(entrant) === best)
    this.payEach(all, (player, entrant) => {
      const result = this.#resultOf(entrant)
      const isWon = isEven ? undefined : result === best
      single.record(player, isWon, result / BEST_RESULT, entrant.hasLeft)
      const things = entrant.hasLeft ? [] : fightPrize(DUEL_SECONDS / 60, isWon === true, player.lv)
      if (things.length) {
        sendMail(this.game, player.id, { title: 'mail_arena', text: [outcomeOf(isWon), this.name], things })
      }
      const items = things.map(([id, count]) => ({ id, count }))
      if (!entrant.hasLeft)
        this.conclude(player, ProtoId.S_145, { result: resultCode(isWon), isDrawn: isEven ? 1 : 0, items })
      tellArena(player)
    })
  }
}

import { DUEL, duel, duelField, terraces, thanks, tierAt } from '../../../content/pvp/arenas'
import { ProtoId } from '../../../protocol/ids'
import { Contest, type Entrant } from '../../base/fights/Contest'
import { sendMail } from '../../base/goods/mail'
import { distance } from '../../world/cells'
import type { Player } from '../../world/Player'
import { outcomeOf, single } from './league'
import { tellArena } from './state'

const MINUTES = 3
/** Within this many cells of the middle one seeks the fight; between two who are worth the same that decides. */
const MIDDLE = 10
const CAME = 0.001

/** One against one. Each may fall once; then, or when time is over, the better one has won. */
export class Duel extends Contest {
  readonly name = duel.name
  readonly map = duelField.map
  protected override readonly lasts = DUEL * 1_000
  protected override readonly lives = 1
  /** Where both stand in the league. */
  step = 0

  protected startOf({ camp }: Entrant) {
    const [x, y] = terraces[camp === 'red' ? 0 : 1]
    return { x, y }
  }

  protected report(player: Player, own: Entrant): void {
    player.send(ProtoId.S_146, {
      time: this.endDate,
      canUseTime: this.wait,
      score: own.kills,
      lifeCount: this.livesOf(own),
      dataMsg: [...this.entrants.values()].flatMap(one => {
        const fighter = this.playerOf(one)
        if (!fighter) return []
        const { rank, level, star } = tierAt(fighter.isBot ? this.step : single.of(fighter).step)
        return {
          name: fighter.fullName,
          rank,
          level,
          lives: this.livesOf(one),
          star,
        }
      }),
    })
  }

  /** Decided by, in this order: leaving, falls, life left, distance from the middle. */
  #worth(entrant: Entrant): number {
    const player = this.playerOf(entrant)
    if (!player || !this.isIn(entrant)) return -1
    const [x, y] = duelField.middle
    const came = distance(player, { x, y }) <= MIDDLE ? CAME : 0
    return (player.isDead ? 0 : player.hp / player.force.maxHp) + (entrant.deaths ? 0 : 1) + came
  }

  protected settle(): void {
    const all = [...this.entrants.values()]
    const most = Math.max(...all.map(one => this.#worth(one)))
    const isEven = all.every(one => this.#worth(one) === most)
    this.payEach(all, (player, entrant) => {
      const worth = this.#worth(entrant)
      const isWon = isEven ? undefined : worth === most
      single.record(player, isWon, worth / 2, entrant.hasLeft)
      const things = entrant.hasLeft ? [] : thanks(MINUTES, isWon === true, player.lv)
      if (things.length) {
        sendMail(this.game, player.id, { title: 'mail_arena', text: [outcomeOf(isWon), this.name], things })
      }
      const items = things.map(([id, count]) => ({ id, count }))
      if (!entrant.hasLeft)
        this.conclude(player, ProtoId.S_145, { result: isWon ? 1 : 2, isDrawn: isEven ? 1 : 0, items })
      tellArena(player)
    })
  }
}

import { BATTLE_SECONDS, battle, battleField, fightPrize, terraces } from '../../../content/pvp/arenas'
import { ProtoId } from '../../../protocol/ids'
import { Contest, type Entrant } from '../../base/fights/Contest'
import { sendMail } from '../../base/goods/mail'
import type { Player } from '../../world/Player'
import { outcomeOf, single } from './league'
import { hasWon, placesOf, resultCode, standingsOf } from './standings'
import { tellArena } from './state'

/** Points of a player for each kill. */
const KILL_POINTS = 10

/** The red and the blue side, by the names that clients know. */
export const sides = [`${battleField.map}_1`, `${battleField.map}_2`] as const

/** A battle of ten against ten (诸王战场). Everybody revives, and the side with more kills wins. */
export class Battle extends Contest {
  readonly name = battle.name
  readonly map = battleField.map
  protected override readonly fightMs = BATTLE_SECONDS * 1_000
  readonly scores = new Map<string, number>(sides.map(side => [side, 0]))

  protected override get isDecided(): boolean {
    // a battle without players ends
    return ![...this.entrants.values()].some(entrant => this.isIn(entrant) && !this.playerOf(entrant)?.isBot)
  }

  protected startOf({ camp }: Entrant) {
    const [x, y] = terraces[camp === sides[0] ? 0 : 1]
    return { x, y }
  }

  protected override onDeath(_victim: Entrant, killer?: Entrant): void {
    if (!killer) return
    killer.score += KILL_POINTS
    this.scores.set(killer.camp, (this.scores.get(killer.camp) ?? 0) + 1)
  }

  protected report(player: Player, entrant: Entrant): void {
    const order = placesOf(this)
    player.send(ProtoId.S_150, {
      time: this.endDate,
      canUseTime: this.wait,
      rank: order.indexOf(entrant) + 1,
      score: entrant.score,
      redScore: this.scores.get(sides[0]) ?? 0,
      blueScore: this.scores.get(sides[1]) ?? 0,
      lifeCount: -1,
      dataMsg: standingsOf(this, order, sides),
    })
  }

  protected settle(): void {
    const order = placesOf(this)
    const dataMsg = standingsOf(this, order, sides)
    const [red = 0, blue = 0] = sides.map(side => this.scores.get(side))
    const winner = red === blue ? undefined : sides[red > blue ? 0 : 1]
    this.payEach(order, (player, entrant, place) => {
      const { hasLeft } = entrant
      const isWon = hasWon(entrant, winner)
      // the better a player's place, the more points his victory brings
      const part = 1 - (place - 1) / order.length
      single.record(player, isWon, part, hasLeft)
      tellArena(player)
      if (hasLeft) return
      const things = fightPrize(BATTLE_SECONDS / 60, isWon === true, player.lv)
      sendMail(this.game, player.id, { title: 'mail_arena', text: [outcomeOf(isWon), this.name], things })
      const items = things.map(([id, count]) => ({ id, count }))
      this.conclude(player, ProtoId.S_147, {
        result: resultCode(isWon),
        isDrawn: winner ? 0 : 1,
        dataMsg,
        items,
      })
    })
  }
}

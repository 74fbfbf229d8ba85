import { BATTLE, battle, battleField, terraces, thanks } from '../../../content/pvp/arenas'
import { ProtoId } from '../../../protocol/ids'
import { Contest, type Entrant } from '../../base/fights/Contest'
import { sendMail } from '../../base/goods/mail'
import type { Player } from '../../world/Player'
import { outcomeOf, single } from './league'
import { placesOf, standingsOf } from './standings'
import { tellArena } from './state'

const MINUTES = 5
/** What bringing a player down is worth to oneself, and to one's side. */
const WORTH = 10

/** The sides, as the client knows their colours. */
export const sides = [`${battleField.map}_1`, `${battleField.map}_2`] as const

/** Ten against ten: everybody revives, and the side with more kills wins. */
export class Battle extends Contest {
  readonly name = battle.name
  readonly map = battleField.map
  protected override readonly lasts = BATTLE * 1_000
  readonly scores = new Map<string, number>(sides.map(side => [side, 0]))

  protected override get isDecided(): boolean {
    // bots don't fight for themselves
    return ![...this.entrants.values()].some(one => this.isIn(one) && !this.playerOf(one)?.isBot)
  }

  protected startOf({ camp }: Entrant) {
    const [x, y] = terraces[camp === sides[0] ? 0 : 1]
    return { x, y }
  }

  protected override fell(_victim: Entrant, killer?: Entrant): void {
    if (!killer) return
    killer.score += WORTH
    this.scores.set(killer.camp, (this.scores.get(killer.camp) ?? 0) + 1)
  }

  protected report(player: Player, own: Entrant): void {
    const order = placesOf(this)
    player.send(ProtoId.S_150, {
      time: this.endDate,
      canUseTime: this.wait,
      rank: order.indexOf(own) + 1,
      score: own.score,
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
    this.payEach(order, (player, own) => {
      const isWon = winner || own.hasLeft ? own.camp === winner && !own.hasLeft : undefined
      const part = 1 - order.indexOf(own) / order.length
      single.record(player, isWon, part, own.hasLeft)
      tellArena(player)
      if (own.hasLeft) return
      const things = thanks(MINUTES, isWon === true, player.lv)
      sendMail(this.game, player.id, { title: 'mail_arena', text: [outcomeOf(isWon), this.name], things })
      const items = things.map(([id, count]) => ({ id, count }))
      this.conclude(player, ProtoId.S_147, { result: isWon ? 1 : 2, isDrawn: winner ? 0 : 1, dataMsg, items })
    })
  }
}

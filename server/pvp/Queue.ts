import { busyFor, isBound, mayBeCalled } from '../base/people/recruits'
import { notify } from '../base/people/someone'
import { perGame } from '../base/perGame'
import type { Game } from '../Game'
import type { Player } from '../world/Player'

/** Ms for which a queue waits for a player who is dead or offline, and whose friends wait with him. */
const PATIENCE_MS = 30_000
/**
 * How far apart in strength opponents may be at first, and how much further with each second of waiting. Strength is a step
 * in the league (see `Plan.strengthOf`).
 */
const ALIKE = 3
const WIDER = 1.5

/** Players who signed up together. They fight on one side. */
interface Party {
  players: readonly Player[]
  since: number
  /** Since when one of them can't fight. */
  heldAt?: number | undefined
}

/** The fights for which a queue finds players. */
interface Plan {
  /** How many fight on each of the two sides. */
  size: number
  /** Ms after which a fight begins without waiting for more players. */
  patience: number
  /** The player's step in the league of these fights. */
  strengthOf(player: Player): number
  /**
   * Begins a fight of the players who were found, with the bots among their friends, and fills the places left. Returns false
   * if there is nobody to fight: then the players stay in the queue.
   */
  begin(sides: [Player[], Player[]]): boolean
  /** Sends a player his state after the queue has removed him. */
  tell(player: Player): void
}

const queuesOf = perGame(() => new Set<Queue>())

/** A queue of players who wait for opponents of their strength, each alone or with his friends. */
export class Queue {
  readonly #game: Game
  readonly #plan: Plan
  #parties: Party[] = []

  constructor(game: Game, plan: Plan) {
    this.#game = game
    this.#plan = plan
    queuesOf(game).add(this)
  }

  join(players: readonly Player[]): void {
    for (const player of players) this.leave(player)
    this.#parties.push({ players, since: this.#game.now() })
  }

  /** Takes the player's whole party out of the queue. */
  leave(player: Player): readonly Player[] {
    const party = this.#partyOf(player)
    this.#parties = this.#parties.filter(other => other !== party)
    return party?.players ?? []
  }

  /** Empties the queue, and returns the players who were in it. */
  clear(): readonly Player[] {
    return this.#parties.splice(0).flatMap(({ players }) => players)
  }

  /** The ms for which a player has been waiting; `undefined` if he isn't in the queue. */
  waited(player: Player): number | undefined {
    const party = this.#partyOf(player)
    return party && this.#game.now() - party.since
  }

  /** Whether a player is in another queue. He can be in only one, so that he isn't called out of a fight. */
  hasOther(player: Player): boolean {
    return [...queuesOf(this.#game)].some(queue => queue !== this && queue.#partyOf(player) !== undefined)
  }

  #partyOf(player: Player): Party | undefined {
    return this.#parties.find(({ players }) => players.includes(player))
  }

  /**
   * Removes parties with a player who is where he can't be called to a fight, or who has been dead or offline for too long.
   */
  #release(): void {
    const now = this.#game.now()
    for (const party of this.#parties) {
      const busy = party.players.find(player => !isReady(player))
      party.heldAt = busy && (party.heldAt ?? now)
      if (!busy) continue
      const isWorthWaiting = !isBound(busy) && now - (party.heldAt ?? now) < PATIENCE_MS
      if (isWorthWaiting) continue
      for (const player of this.leave(busy)) {
        notify(player, 'e_contest_left', ...busyFor(player, busy))
        this.#plan.tell(player)
      }
    }
  }

  /** Begins the fights for which there are enough players. Call it every second. */
  tend(): void {
    this.#release()
    // parties with a player who can't fight just now stay in the queue
    let ready = this.#parties.filter(({ players }) => players.every(isReady))
    for (const first of ready) {
      // a party that was chosen for a fight in this loop has left `ready`
      if (!ready.includes(first)) continue
      const chosen = this.#choose(first, ready)
      if (!chosen) continue
      ready = ready.filter(party => !chosen.includes(party))
      // if `begin` throws, the players leave the queue all the same, or it would fail again each second
      let begins = true
      this.#game.guard('a contest', () => {
        // members of a team who signed up one by one fight on one side, unless that leaves no opponents or too little room
        begins = [united(chosen), chosen].some(
          parties => this.#fits(parties) && this.#plan.begin(this.#divide(parties)),
        )
      })
      if (begins) this.#parties = this.#parties.filter(party => !chosen.includes(party))
    }
  }

  /** The strength of a party's strongest player. */
  #strength({ players }: Party): number {
    return Math.max(...players.map(player => this.#plan.strengthOf(player)))
  }

  /** The parties that fight with `first`, the closest in strength; `undefined` while it is worth waiting for more. */
  #choose(first: Party, all: readonly Party[]): Party[] | undefined {
    const { size, patience } = this.#plan
    const waited = this.#game.now() - first.since
    const apart = (party: Party) => Math.abs(this.#strength(party) - this.#strength(first))
    const others = all
      .filter(party => party !== first && apart(party) <= ALIKE + (waited / 1_000) * WIDER)
      .sort((a, b) => apart(a) - apart(b))
    const chosen: Party[] = [first]
    for (const party of others) if (this.#fits([...chosen, party])) chosen.push(party)
    const isFull = count(chosen) === size * 2
    return isFull || waited >= patience ? chosen : undefined
  }

  #fits(parties: readonly Party[]): boolean {
    return this.#divide(parties).every(side => side.length <= this.#plan.size)
  }

  /** Divides parties into two sides, as even in number and strength as possible. */
  #divide(parties: readonly Party[]): [Player[], Player[]] {
    const sides: [Player[], Player[]] = [[], []]
    const force = (side: readonly Player[]) =>
      side.reduce((sum, player) => sum + this.#plan.strengthOf(player), 0)
    const order = [...parties].sort(
      (a, b) => b.players.length - a.players.length || this.#strength(b) - this.#strength(a),
    )
    for (const { players } of order) {
      const [a, b] = sides
      const isFirst = a.length === b.length ? force(a) <= force(b) : a.length < b.length
      sides[isFirst ? 0 : 1].push(...players)
    }
    return sides
  }
}

/** Joins the parties of players who are in the same team. */
function united(parties: readonly Party[]): Party[] {
  const byTeam = new Map<unknown, Party>()
  for (const party of parties) {
    const team = party.players[0]?.role.team ?? party
    const others = byTeam.get(team)?.players ?? []
    byTeam.set(team, { ...party, players: [...others, ...party.players] })
  }
  return [...byTeam.values()]
}

/** Fills two sides up to `size` with the others, always the smaller side first. */
export function complete(found: readonly Player[][], others: readonly Player[], size: number): Player[][] {
  const sides = found.map(side => [...side])
  for (const player of others) {
    const smallest = sides.reduce((least, side) => (side.length < least.length ? side : least))
    if (smallest.length < size) smallest.push(player)
  }
  return sides
}

/** Whether a player has been offline for so long that a queue no longer waits for him. */
export const isMissing = ({ game, isBot, link, lostAt }: Player): boolean =>
  !isBot && !link?.isOpen && game.now() - lostAt >= PATIENCE_MS

const isReady = (player: Player): boolean =>
  player.isBot || (player.link?.isOpen === true && mayBeCalled(player))
const count = (parties: readonly Party[]): number =>
  parties.reduce((sum, { players }) => sum + players.length, 0)

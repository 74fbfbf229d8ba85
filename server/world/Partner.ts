import { findRow } from '../../content/tables'
import { COMPANION, Companion } from './Companion'
import { distance } from './cells'
import { type Sight, SightMessage } from './Entity'
import type { Fighter } from './Fighter'
import { bite } from './hits'
import { Monster } from './Monster'
import type { Player } from './Player'
import { mayHarm } from './relations'

/** Cells around its owner within which a partner looks for prey. */
const RANGE = 6
/** Cells that a partner's blow reaches. */
const REACH = 1
/** Ms between two blows. */
const PAUSE = 1_200
/** Its speed for the client, as a multiple of a running player's. */
const SPEED = 2
/** The skill that the client shows for its blows. */
const CLAWS = '30000001'

/** A partner (伙伴), who fights at a player's side. It never fights players. */
export class Partner extends Companion {
  #strikesAt = 0

  constructor(owner: Player) {
    super(owner, COMPANION.partner)
  }

  sight(): Sight {
    const { common, x, y, owner } = this
    // nobody can harm it, so its life has no meaning
    const entry = { ...common, x, y, moveSpeed: SPEED, hp: 1, maxHp: 1, ...owner.partner }
    return { message: SightMessage.partner, entry }
  }

  override turn(now: number): void {
    const prey = this.owner.isDead ? undefined : this.#prey()
    if (!prey) {
      super.turn(now)
      return
    }
    const outOfReach = REACH + 1
    this.follow(prey, outOfReach, now)
    if (distance(this, prey) > REACH || now < this.#strikesAt) return
    this.#strikesAt = now + PAUSE
    bite(this.owner, this, prey, this.#attack, CLAWS)
  }

  /** The attack at its level, raised by the stars of its skin. */
  get #attack(): number {
    const { lv = 1, skinId = '', skinlist = [] } = this.owner.partner ?? {}
    const stars = skinlist.find(({ id }) => id === skinId)?.lv ?? 0
    const [attack = 1] = findRow('HuoBanLevelCfg', lv)?.hbMaigicAttrPars ?? []
    const [bonus = 0] = findRow('HuoBanSkinLevelCfg', skinId, stars)?.hbMaigicAttrPars ?? []
    return Math.round(attack * (1 + bonus))
  }

  /**
   * The monster that it attacks: one that its owner fights. If it may attack first, also one that nobody fights yet;
   * but not while its owner is helpless, and monsters leave him alone.
   */
  #prey(): Fighter | undefined {
    const { owner } = this
    const near = owner.region?.near(owner, { x: RANGE, y: RANGE }) ?? []
    const goesAhead = owner.partner?.attackType === 1 && !owner.isHelpless
    const isPrey = (monster: Monster) =>
      mayHarm(owner, monster) && (monster.harm.has(owner) || (goesAhead && !monster.owner))
    const monsters = near.filter(entity => entity instanceof Monster && isPrey(entity)) as Monster[]
    // what its owner fights comes first
    const rank = (monster: Monster) => distance(this, monster) - (monster.harm.has(owner) ? RANGE : 0)
    return monsters.sort((a, b) => rank(a) - rank(b))[0]
  }
}

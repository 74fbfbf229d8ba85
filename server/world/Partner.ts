import { row } from '../../content/tables'
import { Companion } from './Companion'
import { distance } from './cells'
import type { Sight } from './Entity'
import type { Fighter } from './Fighter'
import { bite } from './hits'
import { Monster } from './Monster'
import type { Player } from './Player'
import { mayHarm } from './relations'

/** Cells from its owner within which it looks for prey, its reach, and ms between two strikes. */
const RANGE = 6
const ARM = 1
const STRIKE = 1_200
const SPEED = 2
/** How animals strike. */
const CLAWS = '30000001'

/** Fights at a player's side. It never fights players. */
export class Partner extends Companion {
  #strikes = 0

  constructor(owner: Player) {
    super(owner, 'h')
  }

  sight(): Sight {
    const { common, x, y, owner } = this
    return {
      message: 18,
      entry: { ...common, x, y, moveSpeed: SPEED, hp: 1, maxHp: 1, ...owner.partner },
    }
  }

  override turn(now: number): void {
    const prey = this.owner.isDead ? undefined : this.#prey()
    if (!prey) {
      super.turn(now)
      return
    }
    this.follow(prey, ARM + 1, now)
    if (distance(this, prey) > ARM || now < this.#strikes) return
    this.#strikes = now + STRIKE
    bite(this.owner, this, prey, this.#force, CLAWS)
  }

  get #force(): number {
    const { lv = 1, skinId = '', skinlist = [] } = this.owner.partner ?? {}
    const stars = skinlist.find(({ id }) => id === skinId)?.lv ?? 0
    const [claws = 1] = row('HuoBanLevelCfg', lv)?.hbMaigicAttrPars ?? []
    const [fiercer = 0] = row('HuoBanSkinLevelCfg', skinId, stars)?.hbMaigicAttrPars ?? []
    return Math.round(claws * (1 + fiercer))
  }

  /**
   * What its owner fights; one that goes ahead also takes what fights nobody. It doesn't hunt for an owner whom beasts leave
   * alone.
   */
  #prey(): Fighter | undefined {
    const { owner } = this
    const near = owner.region?.near(owner, { x: RANGE, y: RANGE }) ?? []
    const goesAhead = owner.partner?.attackType === 1 && !owner.isHelpless
    const isPrey = (one: Monster) => mayHarm(owner, one) && (one.harm.has(owner) || (goesAhead && !one.owner))
    const monsters = near.filter(one => one instanceof Monster && isPrey(one)) as Monster[]
    const far = (one: Monster) => distance(this, one) - (one.harm.has(owner) ? RANGE : 0)
    return monsters.sort((a, b) => far(a) - far(b))[0]
  }
}

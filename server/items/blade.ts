// The holy blade (圣器) devours its wearer's kills and gives him attributes for them. The kills belong to the character:
// the next blade that he wears has them too.
import { BLADE } from '../../content/cultivation/holy'
import { findRow, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { EquipMagicType } from '../../src/config/enums'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { huntersOf } from '../base/fights/hunt'
import { type Item, itemAt, SILENT, sendItems } from '../base/goods/bag'
import { updateStrength } from '../base/growth/character'
import { feature } from '../feature'
import { Monster } from '../world/Monster'
import type { Player } from '../world/Player'

declare module '../base/Role' {
  interface Role {
    /** The number of enemies that the character's blade has devoured. */
    slain?: number
  }
}

const { shengqi } = ItemIndex
const GROWTH = EquipMagicType.EquipGrowMagic
/** Kills after which the wearer's client gets the new count; it also gets it with each stage. */
const REPORTED_EVERY = 20

const stages = () => table('EquipGrowCfg').filter(({ weiDu, part }) => weiDu === shengqi && part === BLADE)
const isBlade = ({ id }: Item): boolean => {
  const gear = findRow('EquipCfg', id)
  return gear?.otherIndex === shengqi && gear.putSpace === BLADE
}

/** The stages reached with a number of kills. */
function stagesReached(kills: number) {
  let needed = 0
  return stages().filter(({ count }) => {
    needed += count
    return needed <= kills
  })
}

/** The attributes of the reached stages, as they are written on the piece. */
const growthOf = (kills: number): NonNullable<Item['randomMagics']> =>
  stagesReached(kills).flatMap(({ magic = [], magicPars = [] }) =>
    magic.map((attribute, i) => ({ type: GROWTH, attribute, amount: String(magicPars[i]) })),
  )

/** Writes a level, a number of kills and the attributes for them on a blade, and sends it to the client. */
function writeGrowth(player: Player, piece: Item, values: { lv: number; killMonsterCount: number }): void {
  const otherMagics = (piece.randomMagics ?? []).filter(({ type }) => type !== GROWTH)
  Object.assign(piece, values)
  piece.randomMagics = [...otherMagics, ...growthOf(values.killMonsterCount)]
  sendItems(player, [piece], SILENT)
}
/** Writes the kills on a worn blade. Clients show the growth of blades with a level only. */
const writeKills = (player: Player, piece: Item, kills: number): void =>
  writeGrowth(player, piece, { lv: 1, killMonsterCount: kills })
/** Removes the kills from a blade that isn't worn. */
const wipeKills = (player: Player, piece: Item): void =>
  writeGrowth(player, piece, { lv: 0, killMonsterCount: 0 })

/**
 * The attributes that fly up over the wearer's health bar when a stage is reached. The client has pictures for these
 * only.
 */
const SHOWN = ['hpValue', 'publicAttackValue']

function showStageReached(player: Player, kills: number): void {
  const reached = stagesReached(kills)
  const { magic = [], magicPars = [] } = reached.at(-1) ?? {}
  player.send(ProtoId.S_580, {
    count: reached.length,
    totalCount: stages().length,
    magics: magic
      .map((attribute, i) => ({ attribute, amount: String(magicPars[i]) }))
      .filter(({ attribute }) => SHOWN.includes(attribute)),
  })
}

/** Counts one more kill for the player's blade. */
function countKill(player: Player): void {
  const blade = itemAt(player, shengqi, BLADE)
  const killsForAllStages = stages().reduce((sum, { count }) => sum + count, 0)
  const { slain = 0 } = player.role
  if (!blade || slain >= killsForAllStages) return
  player.role.slain = slain + 1
  const isStronger = stagesReached(slain + 1).length > stagesReached(slain).length
  if (isStronger || (slain + 1) % REPORTED_EVERY === 0) writeKills(player, blade, slain + 1)
  if (!isStronger) return
  updateStrength(player)
  showStageReached(player, slain + 1)
}

export default feature({
  killed(victim) {
    if (victim instanceof Monster) for (const hunter of huntersOf(victim).keys()) countKill(hunter)
  },

  dressed(player, container) {
    if (container !== shengqi) return
    for (const piece of player.role.items?.filter(isBlade) ?? []) {
      const isWorn = piece.currentIndexX === shengqi
      if (isWorn) writeKills(player, piece, player.role.slain ?? 0)
      else if (piece.lv) wipeKills(player, piece)
    }
    updateStrength(player)
  },
})

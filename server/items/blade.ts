// The holy blade devours its wearer's kills, and gives him more for them. What it has devoured goes over to the next
// blade that he wears.
import { BLADE } from '../../content/cultivation/holy'
import { row, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { EquipMagicType } from '../../src/config/enums'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { huntersOf } from '../base/fights/hunt'
import { type Item, itemAt, retellItems, SILENT } from '../base/goods/bag'
import { strengthen } from '../base/growth/character'
import { feature } from '../feature'
import { Monster } from '../world/Monster'
import type { Player } from '../world/Player'

declare module '../base/Role' {
  interface Role {
    /** The enemies that its blade has devoured. */
    slain?: number
  }
}

const { shengqi } = ItemIndex
const GROWTH = EquipMagicType.EquipGrowMagic
/** Its wearer is told after every TOLD kills, or when it gives more. */
const TOLD = 20

const stages = () => table('EquipGrowCfg').filter(({ weiDu, part }) => weiDu === shengqi && part === BLADE)
const isBlade = ({ id }: Item): boolean => {
  const gear = row('EquipCfg', id)
  return gear?.otherIndex === shengqi && gear.putSpace === BLADE
}

/** The stages that `kills` are enough for. */
function doneBy(kills: number) {
  let left = kills
  return stages().filter(({ count }) => (left -= count) >= 0)
}

/** What the stages have given, as attributes of the piece. */
const growthOf = (kills: number): NonNullable<Item['randomMagics']> =>
  doneBy(kills).flatMap(({ magic = [], magicPars = [] }) =>
    magic.map((attribute, i) => ({ type: GROWTH, attribute, amount: String(magicPars[i]) })),
  )

function write(player: Player, piece: Item, deeds: { lv: number; killMonsterCount: number }): void {
  const own = (piece.randomMagics ?? []).filter(({ type }) => type !== GROWTH)
  Object.assign(piece, deeds)
  piece.randomMagics = [...own, ...growthOf(deeds.killMonsterCount)]
  retellItems(player, [piece], SILENT)
}
/** What it has devoured shows only while it is worn. */
const writeKills = (player: Player, piece: Item, kills: number): void =>
  write(player, piece, { lv: 1, killMonsterCount: kills })
const wipe = (player: Player, piece: Item): void => write(player, piece, { lv: 0, killMonsterCount: 0 })

/** What flies up over the wearer's bar as a stage is done. The numbers have words for these only. */
const SHOWN = ['hpValue', 'publicAttackValue']

function celebrate(player: Player, kills: number): void {
  const done = doneBy(kills)
  const { magic = [], magicPars = [] } = done.at(-1) ?? {}
  player.send(ProtoId.S_580, {
    count: done.length,
    totalCount: stages().length,
    magics: magic
      .map((attribute, i) => ({ attribute, amount: String(magicPars[i]) }))
      .filter(({ attribute }) => SHOWN.includes(attribute)),
  })
}

/** It devours one more. */
function feed(player: Player): void {
  const blade = itemAt(player, shengqi, BLADE)
  const most = stages().reduce((sum, { count }) => sum + count, 0)
  const { slain = 0 } = player.role
  if (!blade || slain >= most) return
  player.role.slain = slain + 1
  const isStronger = doneBy(slain + 1).length > doneBy(slain).length
  if (isStronger || (slain + 1) % TOLD === 0) writeKills(player, blade, slain + 1)
  if (!isStronger) return
  strengthen(player)
  celebrate(player, slain + 1)
}

export default feature({
  killed(victim) {
    if (victim instanceof Monster) for (const hunter of huntersOf(victim).keys()) feed(hunter)
  },

  dressed(player, container) {
    if (container !== shengqi) return
    for (const piece of player.role.items?.filter(isBlade) ?? []) {
      const isWorn = piece.currentIndexX === shengqi
      if (isWorn) writeKills(player, piece, player.role.slain ?? 0)
      else if (piece.lv) wipe(player, piece)
    }
    strengthen(player)
  },
})

// Legacy weapons, divine (神兵) and demonic ones (魔兵), each made of four parts. A complete weapon gives a bonus, and
// gains attributes with each defeated enemy.
import { findRow, table } from '../../../content/tables'
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import type { OldSuitRow } from '../../../src/items/sets/tables'
import { ItemIndex } from '../../../src/items/things/ItemConst'
import { huntersOf } from '../../base/fights/hunt'
import { itemAt } from '../../base/goods/bag'
import { updateStrength } from '../../base/growth/character'
import { magicsOfRow } from '../../base/growth/climb'
import { feature } from '../../feature'
import type { Magic } from '../../world/force'
import { Monster } from '../../world/Monster'
import type { Player } from '../../world/Player'

declare module '../../base/Role' {
  interface Role {
    /** The kills that count for each weapon, by "container_type". */
    devoured?: Record<string, number>
  }
}

const kinds = [
  { table: 'OldShenBingSuitCfg', container: ItemIndex.oldshenbing },
  { table: 'OldMoBingSuitCfg', container: ItemIndex.oldmobing },
] as const
type Kind = (typeof kinds)[number]
/** The numbers of the four weapons of each kind. */
const TYPES = [1, 2, 3, 4]

/** The attributes gained by the kills of a stage grow in this many steps. */
const STEPS = 20

const rowsOf = (kind: Kind, type: number): OldSuitRow[] =>
  table(kind.table).filter(row => Number(row.type) === type)
const killsOf = ({ role }: Player, { container }: Kind, type: number): number =>
  role.devoured?.[`${container}_${type}`] ?? 0

/** The stage of a weapon, which is that of its lowest part; undefined while a part is missing. */
function stageOf(player: Player, kind: Kind, type: number): OldSuitRow | undefined {
  const all = rowsOf(kind, type)
  const levels = all[0]?.position.map(
    slot => findRow('EquipCfg', itemAt(player, kind.container, Number(slot))?.id ?? '')?.itemLv ?? 0,
  )
  const level = Math.min(...(levels ?? [0]))
  return all.find(({ equipLevel }) => equipLevel === level)
}

/** The attributes gained by kills so far. */
function* devoured(kind: Kind, stage: OldSuitRow, kills: number): Iterable<Magic> {
  const steps = stepsOf(kind, stage, kills)
  const { clientTunshimagic: magic = [], clientTunshimagicPars: magicPars = [] } = stage
  for (const [id, value] of magicsOfRow({ magic, magicPars })) yield [id, scale(String(value), steps / STEPS)]
}
/** Multiplies all numbers in a value. */
const scale = (value: string, factor: number): string =>
  value.replace(/\d+/g, number => String(Math.ceil(Number(number) * factor)))

function stepsOf(kind: Kind, { type, equipLevel }: OldSuitRow, kills: number): number {
  const needed = rowsOf(kind, Number(type))
    .filter(row => row.equipLevel <= equipLevel)
    .reduce((sum, { count = 0 }) => sum + count, 0)
  return Math.min(STEPS, Math.floor((kills * STEPS) / needed))
}

type Info = Message<'ShenBingSuitInfo'>
const infosOf = (player: Player, kind: Kind): Info[] =>
  TYPES.flatMap(type => {
    const stage = stageOf(player, kind, type)
    const killMonsterCount = killsOf(player, kind, type)
    if (!killMonsterCount) return []
    const gained = stage ? [...devoured(kind, stage, killMonsterCount)] : []
    const magics = gained.map(([attribute, value]) => ({ attribute, amount: String(value) }))
    return [{ suitType: type, magics, killMonsterCount }]
  })

function sendKills(player: Player, kind: Kind): void {
  const infos = infosOf(player, kind)
  if (kind.container === ItemIndex.oldshenbing) player.send(ProtoId.S_581, { shenBingSuitInfos: infos })
  else player.send(ProtoId.S_582, { moBingSuitInfos: infos })
}

export default feature({
  prepare: player => ({
    shenBingSuitInfos: infosOf(player, kinds[0]),
    moBingSuitInfos: infosOf(player, kinds[1]),
  }),

  *magics(player) {
    for (const kind of kinds)
      for (const type of TYPES) {
        const stage = stageOf(player, kind, type)
        if (!stage) continue
        const { clientmagic: magic = [], clientmagicPars: magicPars = [] } = stage
        yield* magicsOfRow({ magic, magicPars })
        yield* devoured(kind, stage, killsOf(player, kind, type))
        for (const [skill, from] of stage.skill ?? [])
          if (stage.equipLevel >= from) yield* magicsOfRow(findRow('FakeSkillCfg', skill))
      }
  },

  killed(victim) {
    if (!(victim instanceof Monster)) return
    for (const hunter of huntersOf(victim).keys()) devour(hunter, 1, victim.row.quality)
  },

  /** Sends the gained attributes again, since they depend on the worn parts. */
  dressed(player, container) {
    for (const kind of kinds) if (kind.container === container) sendKills(player, kind)
  },
})

/** Counts kills for all weapons that accept monsters of that rank. Without a rank they count for every weapon. */
export function devour(player: Player, count: number, rank?: number): void {
  for (const kind of kinds) {
    let hasCounted = false
    let isStronger = false
    for (const type of TYPES) {
      const stage = stageOf(player, kind, type)
      if (!stage || (rank !== undefined && !stage.prey?.includes(rank))) continue
      const before = killsOf(player, kind, type)
      player.role.devoured = { ...player.role.devoured, [`${kind.container}_${type}`]: before + count }
      hasCounted = true
      isStronger ||= stepsOf(kind, stage, before + count) > stepsOf(kind, stage, before)
    }
    if (isStronger) updateStrength(player)
    if (hasCounted) sendKills(player, kind)
  }
}

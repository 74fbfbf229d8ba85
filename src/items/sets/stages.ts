// Sets whose stage is that of their weakest piece, like the old divine and demonic weapons (神兵、魔兵).
import type { TableName } from '../../config/DataConst'
import { type Id, rows } from '../../core/rowQueries'
import { ItemIndex } from '../things/ItemConst'
import { getItemInfo } from '../things/queries'
import { rowIdOf } from '../things/rows'
import type { OldSuitRow, StageRow } from './tables'

/** The stage that the player has reached, and the next one. */
type Stages = [reached: OldSuitRow | null, next: OldSuitRow | undefined]
type Kind = 'OldShenBingSuitCfg' | 'OldMoBingSuitCfg'

const containers = { OldShenBingSuitCfg: ItemIndex.oldshenbing, OldMoBingSuitCfg: ItemIndex.oldmobing }

const wornAt = (container: number, slot: string | number): string | undefined =>
  getItemInfo(Number(slot), container)?.id

const ofType = (table: Kind, type: Id): OldSuitRow[] =>
  rows(table).filter(row => String(row.type) === String(type))
const stageAt = (suits: readonly OldSuitRow[], level: number): OldSuitRow | undefined =>
  suits.find(({ equipLevel }) => equipLevel === level)

/** The stage that the set of a type has reached, and the next one. A set with an empty slot has reached none. */
function stagesOf(table: Kind, type: Id): Stages {
  const suits = ofType(table, type)
  let level = suits.at(-1)?.equipLevel ?? 0
  for (const { position, equips, equipLevel } of suits)
    for (const slot of position) {
      const worn = wornAt(containers[table], slot)
      if (!worn) return [null, stageAt(suits, 1)]
      if (equips.includes(worn)) level = Math.min(level, equipLevel)
    }
  return [stageAt(suits, level) ?? null, stageAt(suits, level + 1)]
}

/** The pieces of the highest stage of which at least one is worn. */
function piecesOfHighestStage(table: Kind, type: Id): readonly string[] | undefined {
  const suits = ofType(table, type)
  const reached = suits.findLast(({ position, equips }) =>
    position.some(slot => equips.includes(wornAt(containers[table], slot) ?? '')),
  )
  return (reached ?? stageAt(suits, 1))?.equips
}

function stagesOfPiece(table: Kind, id: Id): Stages {
  const suit = rows(table).find(({ equips }) => equips.includes(rowIdOf(id)))
  return suit ? stagesOf(table, suit.type) : [null, undefined]
}

// `SB` stands for the divine weapons (神兵), and `MB` for the demonic ones (魔兵)
export const getOldSBEquipsDataByType = (type: Id): Stages => stagesOf('OldShenBingSuitCfg', type)
export const getOldSBEquipsMaxDataBytype = (type: Id) => piecesOfHighestStage('OldShenBingSuitCfg', type)
export const getOldSBSuitByEquip = (id: Id): Stages => stagesOfPiece('OldShenBingSuitCfg', id)
export const getOldMBEquipsDataByType = (type: Id): Stages => stagesOf('OldMoBingSuitCfg', type)
export const getOldMBEquipsMaxDataBytype = (type: Id) => piecesOfHighestStage('OldMoBingSuitCfg', type)
export const getOldMBSuitByEquip = (id: Id): Stages => stagesOfPiece('OldMoBingSuitCfg', id)

// ---- sets whose pieces count one by one ----

/** For each slot of the set: whether a piece of its stage, or of a higher one, is worn there. */
function reachedSlots(
  table: Extract<TableName, 'ShengShouSuitCfg' | 'WuShengSultCfg'>,
  container: ItemIndex,
  id: Id,
): boolean[] {
  const suits: readonly StageRow[] = rows(table)
  const withPiece = (piece: string) => suits.find(({ equips }) => equips.includes(piece))
  const suit = withPiece(rowIdOf(id))
  if (!suit) return []
  return suit.position.map(slot => {
    const stage = withPiece(wornAt(container, slot) ?? '')?.equipLevel
    return stage !== undefined && stage >= suit.equipLevel
  })
}
export const getShengShouSuitByEquip = (id: Id): boolean[] =>
  reachedSlots('ShengShouSuitCfg', ItemIndex.shengshou, id)
export const getWuShengSuitByEquip = (id: Id): boolean[] =>
  reachedSlots('WuShengSultCfg', ItemIndex.nezhaEquip, id)

export const getShengShouSuitDataByType = (typelv: Id) =>
  rows('ShengShouSuitCfg').find(row => String(row.typelv) === String(typelv))

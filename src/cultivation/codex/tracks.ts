import { ProtoId } from '../../../protocol/ids'
import type { Track } from '../growth/Track'
import { cards } from './cards'
import type { CardStepRow } from './tables'

/** The key of a level's row: the card's id and two digits for the level. */
export const levelKey = (id: string, level: number): string => `${id}${String(level).padStart(2, '0')}`

const reads = ({ needItemId, needItemCount = 0 }: CardStepRow) => ({
  things: [[needItemId, needItemCount]] as const,
})
const key = (level: number, id: string): string => levelKey(id, level)

/** The levels of the cards. The first copy unlocks a card. */
export const cardLevels: Track<'TuJianUpgradeCfg'> = {
  system: 'so_tujian',
  table: 'TuJianUpgradeCfg',
  ask: ProtoId.C_871,
  at: { get: (_, id) => cards.get(id)?.lv },
  key,
  reads,
}
/** Strengthening of the cards with essence. */
export const cardStrengths: Track<'TuJianQiangHuaCfg'> = {
  system: 'so_tujian',
  table: 'TuJianQiangHuaCfg',
  ask: ProtoId.C_872,
  at: { get: (_, id) => cards.get(id)?.slv },
  key,
  reads,
}

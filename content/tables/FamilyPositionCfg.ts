// The positions in a guild (行会职位), with the requests that each may send.
import { ProtoId } from '../../protocol/ids'
import { Position } from '../../src/social/guild/positions'
import { rows } from '../rows'

const { C_654, C_655, C_658, C_660, C_662, C_664, C_666, C_667, C_668, C_672, C_683, C_694, C_696, C_697 } =
  ProtoId

// everybody may invite players, and take over from a leader who stays away
const everybody = [C_664, C_672]
const officers = [C_654, C_655, C_658, C_660, C_666, C_667, C_668, C_683]
const leader = [C_662, C_694, C_696, C_697]

const position = (id: Position, name: string, may: readonly ProtoId[]) => ({
  id,
  name,
  list: may.map(String),
})

export default rows('FamilyPositionCfg', [
  position(Position.LEADER, '会长', [C_672, ...officers, ...leader]),
  position(Position.VICE, '副会长', [...everybody, ...officers]),
  position(Position.ELDER, '长老', [...everybody, C_660]),
  position(Position.MEMBER, '成员', everybody),
])

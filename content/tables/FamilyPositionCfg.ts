// The positions in a guild (行会职位), with the requests that each may send.
import { ProtoId } from '../../protocol/ids'
import { Position } from '../../src/social/guild/positions'
import { rows } from '../rows'

/** The requests that need a right. */
const request = {
  changeNotice: ProtoId.C_654,
  raiseLevel: ProtoId.C_655,
  appoint: ProtoId.C_658,
  dismiss: ProtoId.C_660,
  handOverLeadership: ProtoId.C_662,
  replaceAbsentLeader: ProtoId.C_664,
  changeApplicationTerms: ProtoId.C_666,
  readApplications: ProtoId.C_667,
  answerApplication: ProtoId.C_668,
  invite: ProtoId.C_672,
  declareWar: ProtoId.C_683,
  confirmMerge: ProtoId.C_694,
  proposeMerge: ProtoId.C_696,
  answerMerge: ProtoId.C_697,
}
const everybody = [request.replaceAbsentLeader, request.invite]
const officers = [
  request.changeNotice,
  request.raiseLevel,
  request.appoint,
  request.dismiss,
  request.changeApplicationTerms,
  request.readApplications,
  request.answerApplication,
  request.declareWar,
]
const leader = [request.handOverLeadership, request.confirmMerge, request.proposeMerge, request.answerMerge]

const position = (id: Position, name: string, rights: readonly ProtoId[]) => ({
  id,
  name,
  list: rights.map(String),
})

export default rows('FamilyPositionCfg', [
  // the leader has no right to replace an absent leader, since that is himself
  position(Position.LEADER, '会长', [request.invite, ...officers, ...leader]),
  position(Position.VICE, '副会长', [...everybody, ...officers]),
  position(Position.ELDER, '长老', [...everybody, request.dismiss]),
  position(Position.MEMBER, '成员', everybody),
])

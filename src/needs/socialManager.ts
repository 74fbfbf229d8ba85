// Calls that the room `social` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

export interface TeamMember {
  readonly id: string
  readonly name: string
  readonly lv: number
  /** A `JOB`. */
  readonly vocation: number
  /** 0 for the leader of the team. */
  readonly teamLead: number
  readonly curHp: number
  readonly maxHp: number
  readonly curMp: number
  readonly maxMp: number
  readonly isOnLine: boolean | number
}

/** Friends and team mates. */
export const socialManager = need('social', {
  /** The members of the player's team, by their ids. */
  teamList: (): ReadonlyMap<string, TeamMember> => new Map(),
  /** Updates the name of a friend. */
  updateFriendName: (_id: string, _name: string): void => {},
  /** Updates the name of a team mate. */
  updateTeamPlayerName: (_id: string, _name: string): void => {},
  /** Updates the guild of a friend. */
  updateFriendGuildName: (_id: string, _guild: string): void => {},
  /** Updates the guild of a team mate. */
  updateTeamPlayerGuildName: (_id: string, _guild: string): void => {},
})

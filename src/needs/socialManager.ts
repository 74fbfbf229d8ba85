import { need } from '../engine/needs'

export const socialManager = need('social', {
  /** The player's own team, by the ids of its members. */
  teamList: (): ReadonlyMap<string, unknown> => new Map(),
  updateFriendName: (_id: string, _name: string): void => {},
  updateTeamPlayerName: (_id: string, _name: string): void => {},
  updateFriendGuildName: (_id: string, _guild: string): void => {},
  updateTeamPlayerGuildName: (_id: string, _guild: string): void => {},
})

// The arenas (巅峰战场): their messages, red dots and invitations, and their functions for other features.
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { rows } from '../../core/rowQueries'
import { fill } from '../../engine/needs'
import { battleManager } from '../../needs/battleManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import BattleManager from './BattleManager'
import { forgetInvitations, invite, rememberVisit } from './invitation'
import { type BATTLE_TYPE, PrizeState } from './kinds'
import { openArena } from './openArena'

declare module '../../core/events' {
  interface Events {
    BATTLE_INFO_CHANGE: []
    BATTLE_RANK_INFO_CHANGE: []
    REFRE_BATTLE_REWARD_LIST: []
    REFRE_BATTLE_RANK_LIST: []
    OPEN_BATTLE_RULE_VIEW: [kind: BATTLE_TYPE]
    OPEN_FIFTY_REWARD_VIEW: []
    BATTLE_3V3_INFO_CHANGE: []
    BATTLE_3V3_TRACK_CHANGE: []
    BATTLE_3V3_RANK_LIST: []
  }
}

/** The systems of the arenas, and of fights of three against three. */
const ARENAS = 'so_dianfengzhanchang'
const TEAMS = 'so_wendingtianxia'
/** Whether a prize of a league's tiers can be claimed. */
const claimable =
  (
    table: 'BattleLvRewardCfg' | 'Battle3v3LvRewardCfg',
    stateOf: typeof BattleManager.getBattleRewardGetStatus,
  ) =>
  () =>
    rows(table).some(({ rank, level }) => stateOf(rank, level) === PrizeState.READY)

export default feature({
  fills: [
    fill(battleManager, {
      get3v3ReliveCount: BattleManager.get3v3ReliveCount,
      mapRankData: () => BattleManager.mapRankData,
      intoMapCleanPanel: BattleManager.intoMapCleanPanel,
      lifeCount: BattleManager.lifeCount,
    }),
  ],
  messages: {
    [ProtoId.S_140]: BattleManager.dealBattleInfo,
    [ProtoId.S_142]: BattleManager.updateGetRewardData,
    [ProtoId.S_145]: BattleManager.dealBattleResult,
    [ProtoId.S_146]: BattleManager.dealDuel,
    [ProtoId.S_147]: BattleManager.dealZhuWangSettingResult,
    [ProtoId.S_149]: BattleManager.dealZhuWangRankData,
    [ProtoId.S_150]: BattleManager.dealBattleScoreResult,
    [ProtoId.S_151]: BattleManager.dealBattleScoreResult,
    // the window shows the last standings, which S_151 has brought
    [ProtoId.S_152]: () =>
      UIManager.instance?.showPanel(PANEL_ID.BattleTenPlayersRankView, { hideCloseBtn: true }),
    [ProtoId.S_941]: BattleManager.deal3v3TeamInvite,
    [ProtoId.S_942]: BattleManager.dealBattle3v3Info,
    [ProtoId.S_947]: BattleManager.deal3v3Track,
    [ProtoId.S_949]: BattleManager.deal3v3RankData,
  },
  results: {
    [ProtoId.S_153]: (result, message) => {
      // an empty message is about the player himself
      if (result === 0) BattleManager.playTianFaEffect(message ?? { id: '' })
    },
    [ProtoId.S_154]: result => result === 0 && BattleManager.addTelsonEff(),
  },
  ended: forgetInvitations,
  commands: { arena: openArena },
  events: { BATTLE_INFO_CHANGE: invite, SYSTEM_OPEN: invite, SYSTEM_CLOSE: invite, MAP_ENTER: rememberVisit },
  redDots: {
    BattleOneView: {
      system: ARENAS,
      isDue: () => BattleManager.battleInfo?.status === PrizeState.READY,
      events: [EventType.BATTLE_INFO_CHANGE],
    },
    BattleReward10View: {
      system: ARENAS,
      isDue: claimable('BattleLvRewardCfg', BattleManager.getBattleRewardGetStatus),
      events: [EventType.REFRE_BATTLE_REWARD_LIST, EventType.BATTLE_INFO_CHANGE],
    },
    Battle3v3View: {
      system: TEAMS,
      isDue: () => BattleManager.battle3v3?.status === PrizeState.READY,
      events: [EventType.BATTLE_3V3_INFO_CHANGE, EventType.REFRE_BATTLE_REWARD_LIST],
    },
    Battle3v3Reward: {
      system: TEAMS,
      isDue: claimable('Battle3v3LvRewardCfg', BattleManager.getBattle3v3RewardGetStatus),
      events: [EventType.BATTLE_3V3_INFO_CHANGE],
    },
  },
})

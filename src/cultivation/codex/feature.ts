// The codex (图鉴): cards of monsters, which give attributes, and captured souls, which become cards.
import type { Level, TuJianRefinePanelResponse } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { SkillManager } from '../../combat/skills/SkillManager'
import { SKILL_TUJIANSHEHUN } from '../../config/constants'
import { COST_MONEY_TYPE } from '../../config/enums'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameUtils } from '../../core/GameUtils'
import {
  checkTuJianJiHuoQuality,
  checkTuJianQiangHuaQuality,
  checkTuJianTiQu,
  TuJianManager,
} from './TuJianManager'

declare module '../../core/events' {
  interface Events {
    /** A card has a new level. */
    TU_JIAN_LV_CHANGE: [message: Level]
    /** A card was strengthened; `lv` is how many times by now. */
    TU_JIAN_QIANGHUA_CHANGE: [message: Level]
    /** New data about the refining of souls. */
    TU_LIAN_HUA_INFO: [message: TuJianRefinePanelResponse]
  }
}

const system = 'so_tujian'
const bus = EventUtils.instance
/** Whether the player has unlocked the codex, which teaches him the skill that captures souls. */
const isUnlocked = (): boolean => SkillManager.getSkill(SKILL_TUJIANSHEHUN) !== undefined

export default feature({
  prepared: ({ tuJianInfos }) => TuJianManager.setTuJianData(tuJianInfos),

  messages: {
    [ProtoId.S_871](message) {
      TuJianManager.setTuJianLv(message)
      bus.emit('TU_JIAN_LV_CHANGE', message)
    },
    [ProtoId.S_872](message) {
      TuJianManager.setTuJianSLv(message)
      bus.emit('TU_JIAN_QIANGHUA_CHANGE', message)
    },
    [ProtoId.S_877](message) {
      TuJianManager.setTuLianHuaData(message)
      bus.emit('TU_LIAN_HUA_INFO', message)
    },
  },

  redDots: {
    tujian_open: {
      system,
      hint: 'so_tujiankaiqi',
      isDue: () =>
        !isUnlocked() &&
        GameUtils.getOwnerMoney(COST_MONEY_TYPE.MONEY_ALL) >=
          Number(TuJianManager.getTuJianConst('activateMoney')),
      money: true,
      events: ['SKILL_CHANGE'],
    },
    tujian_shengji: {
      system,
      hint: 'so_tujianjihuo',
      isDue: () => isUnlocked() && TuJianManager.fifltShowData().some(checkTuJianJiHuoQuality),
      bag: true,
      events: ['TU_JIAN_LV_CHANGE', 'SKILL_CHANGE'],
    },
    tujian_qianghua: {
      system,
      hint: 'so_tujianqianghua',
      isDue: () => isUnlocked() && TuJianManager.fifltShowData().some(checkTuJianQiangHuaQuality),
      bag: true,
      events: ['TU_JIAN_LV_CHANGE', 'TU_JIAN_QIANGHUA_CHANGE'],
    },
    // needs no `isUnlocked`: only players who have unlocked the codex have souls
    tujian_lianhua: {
      system,
      hint: 'so_tujianlianhua',
      isDue: () =>
        TuJianManager.refiningsLeft > 0 && !!TuJianManager.getTuLianHuaData()?.list.some(checkTuJianTiQu),
      events: ['TU_LIAN_HUA_INFO'],
    },
  },
})

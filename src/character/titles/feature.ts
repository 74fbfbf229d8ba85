// The titles (称号) of the player and of others, and the crown above them.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { MsgType } from '../../config/enums'
import { ArrayUtils } from '../../core/ArrayUtils'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature, withMessage } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { MsgManager } from '../../ui/notices/MsgManager'
import { CritterType } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { WORN, ClothesPressManager as wardrobe } from '../wardrobe/ClothesPressManager'

declare module '../../core/events' {
  interface Events {
    /** The player's titles have changed, or somebody else has gained one. */
    TITLE_CHANGE: []
    /** A title of the player has gained a star. */
    TITLE_STAR_CHANGE: []
  }
}

const bus = EventUtils.instance

function updateTitle(): void {
  GameAPI.self?.updateAttValue(ATT.net_title)
  bus.emit(EventType.TITLE_CHANGE)
}

const listedTitles = () => wardrobe.getTitleData()
const canGain = () => listedTitles().some(wardrobe.canGainTitle)
const canRaise = () => listedTitles().some(wardrobe.canRaiseTitle)
const canCrown = () => wardrobe.upgradeLongMianIsEnough()

export default feature({
  attributes: {
    own: {
      [ATT.attr_title_slot]({ newValue }) {
        GameAPI.me.titleSlotCount = Math.max(1, Number(newValue))
      },
    },
  },
  redDots: {
    chenghao: {
      system: 'so_yichu',
      isDue: () => canGain() || canRaise() || canCrown(),
      hints: { so_title: canGain, so_title1: canRaise, so_longmian: canCrown },
      events: [EventType.TITLE_CHANGE, EventType.TITLE_STAR_CHANGE],
      attributes: [ATT.longmian_lv],
      bag: true,
    },
  },
  messages: { [ProtoId.S_728]: message => GameAPI.me.titleStarChange(message) },
  results: {
    [ProtoId.S_721]: withMessage(message => {
      // a title of another player changes nothing in the player's own record
      if (message.id !== GameAPI.selfId) return void bus.emit(EventType.TITLE_CHANGE)
      GameAPI.me.getNewTitle(message)
      const { name = '' } = DataManager.getData('TitleCfg', message.title) ?? {}
      // several titles may arrive at once, so the texts follow each other at the edge, where they don't cover the fight
      MsgManager.showErrorText(`获得称号：${name}`, MsgType.CENTER_BOTTOM)
      updateTitle()
    }),
    [ProtoId.S_722]: withMessage(message => {
      GameAPI.me.setTitleStatus(message)
      updateTitle()
    }),
    [ProtoId.S_724]: withMessage(message => {
      GameAPI.me.delTitle(message)
      updateTitle()
    }),
    // Another figure's titles. A partner has a plain list; a player keeps empty places between the worn ones.
    [ProtoId.S_723]: withMessage(({ id: figureId, title, status, place }) => {
      const figure = CritterManager.instance.getCritterBase(figureId)
      if (!figure) return
      const text = String(figure.getAttValue(ATT.net_title) ?? '')
      let titles = text ? text.split(',') : []
      if (figure.type === CritterType.PET) {
        if (status === WORN) titles.push(title)
        else ArrayUtils.removeByValue(titles, title)
      } else if (status === WORN) ArrayUtils.put(titles, place, title)
      else titles = titles.map(worn => (worn === title ? '' : worn))
      figure.setAttValue(ATT.net_title, titles.join(','))
    }),
  },
})

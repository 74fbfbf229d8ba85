import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { ArrayUtils } from '../../core/ArrayUtils'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature, given } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { CritterType } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'

const bus = EventUtils.instance

function changed(): void {
  GameAPI.self?.updateAttValue(ATT.net_title)
  bus.emit(EventType.TITLE_CHANGE)
}

export default feature({
  messages: { [ProtoId.S_728]: message => GameAPI.selfData?.titleStarChange(message) },
  results: {
    [ProtoId.S_721]: given(message => {
      if (message.id !== GameAPI.selfId) return void bus.emit(EventType.TITLE_CHANGE)
      GameAPI.selfData?.getNewTitle(message)
      changed()
    }),
    [ProtoId.S_722]: given(message => {
      GameAPI.selfData?.setTitleStatus(message)
      changed()
    }),
    [ProtoId.S_724]: given(message => {
      GameAPI.selfData?.delTitle(message)
      changed()
    }),
    // Another figure's titles. A partner has a plain list; a player keeps empty places between the worn ones.
    [ProtoId.S_723]: given(({ strValue: who, strValue2: title, intValue: status, intValue2: place }) => {
      const figure = CritterManager.instance.getCritterBase(who)
      if (!figure) return
      const text = String(figure.getAttValue(ATT.net_title) ?? '')
      let titles = text ? text.split(',') : []
      if (figure.type === CritterType.PET) {
        if (status === 1) titles.push(title)
        else ArrayUtils.removeByValue(titles, title)
      } else if (status === 1) ArrayUtils.put(titles, place, title)
      else titles = titles.map(worn => (worn === title ? '' : worn))
      figure.setAttValue(ATT.net_title, titles.join(','))
    }),
  },
})

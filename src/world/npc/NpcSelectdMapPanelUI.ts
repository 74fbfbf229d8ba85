import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { GameUtils } from '../../core/GameUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { MapManager } from '../map/MapManager'
import type { MapRow } from '../tables'
import type { NpcPars } from './NpcPanelUI'
import { PlaceRow } from './PlaceRow'

interface Choice {
  map: MapRow
  /** Whether the player was on his way to this map. */
  isGoal: boolean
}

class ChoiceRow extends PlaceRow<Choice> {
  show({ map, isGoal }: Choice): void {
    const { isOpen, showTxt } = GameUtils.getMapJoinConditions(map.id)
    const rule = showTxt?.text1 || showTxt?.text2
    this.showMap(map, isOpen)
    this.txt.text = rule
      ? HtmlUtils.setColor(rule, isOpen ? COLOR_CONST.BTN_NOMAL : COLOR_CONST.BTN_DISENABLE)
      : ''
    // here the sign on the card isn't a lock, but marks the goal
    this.lock.active = isGoal
  }

  /** Travels to the map. The conditions are checked again, since they may have changed after the list was made. */
  travel(): void {
    const { id, transferId, isSpecial } = this.data.map
    const { isOpen, condition_tab = [] } = GameUtils.getMapJoinConditions(id)
    if (!isOpen)
      MsgManager.showErrorText(condition_tab.find(rule => rule.errText)?.errText || '条件不足，无法进入')
    else if (transferId) MapManager.getInstance().flyByTransfer(transferId)
    else if (isSpecial === 1) MapManager.getInstance().enterMap(id)
  }
}

/** The window with the maps to which a townsperson leads. */
export default class NpcSelectdMapPanel extends UIPanel {
  static override readonly className: string = 'NpcSelectdMapPanel'

  readonly listCom = this.list('listCom', ChoiceRow)

  override refresh(pars: NpcPars = {}): void {
    const ids = DataManager.getData('MapEnterCfg', pars?.par2 ?? '')?.mapIds ?? []
    const day = ServerTimeUtils.getOpenServerDay()
    const maps = ids.flatMap(id => DataManager.getData('MapCfg', id) ?? [])
    const choices = maps
      .filter(({ MapClosed }) => !MapClosed || MapClosed > day)
      .map(map => ({ map, isGoal: map.id === pars.par3 }))
    // if all maps are closed, the window stays as it is
    if (!choices.length) return
    this.listCom.data = choices
    this.listCom.updateListLayout()
  }
}

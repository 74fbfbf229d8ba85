import { EventType } from '../../core/EventType'
import { getOldSBEquipsDataByType, getOldSBEquipsMaxDataBytype } from '../../items/sets/stages'
import { ItemIndex } from '../../items/things/ItemConst'
import { type Legacy, LegacyPage } from './LegacyPage'

/** The page of the divine weapons (神兵). */
export default class OldShenBingView extends LegacyPage {
  protected readonly legacy: Legacy = {
    container: ItemIndex.oldshenbing,
    table: 'OldShenBingSuitCfg',
    record: 'shenBingSuitInfos',
    refreshed: EventType.OLD_SHENBING_REFRESH,
    stagesOf: getOldSBEquipsDataByType,
    furthest: getOldSBEquipsMaxDataBytype,
  }
}

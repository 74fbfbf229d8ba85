import { EventType } from '../../core/EventType'
import { getOldMBEquipsDataByType, getOldMBEquipsMaxDataBytype } from '../../items/sets/stages'
import { ItemIndex } from '../../items/things/ItemConst'
import { type Legacy, LegacyPage } from './LegacyPage'

/** The page of the demonic weapons (魔兵). */
export default class OldMoBingView extends LegacyPage {
  protected readonly legacy: Legacy = {
    container: ItemIndex.oldmobing,
    table: 'OldMoBingSuitCfg',
    record: 'moBingSuitInfos',
    refreshed: EventType.OLD_MOBING_REFRESH,
    stagesOf: getOldMBEquipsDataByType,
    furthest: getOldMBEquipsMaxDataBytype,
  }
}

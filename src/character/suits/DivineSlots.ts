import { Lang } from '../../config/Lang'
import ShenzhuangView from '../../forging/dominate/ShenzhuangUI'
import { ItemConst } from '../../items/things/ItemConst'

/** The ten slots of the gear of gods and demons, worn or not. */
export abstract class DivineSlots extends ShenzhuangView {
  protected override readonly names = Lang.shenmoplacenames
  protected override readonly places = ItemConst.roleVereDiPlaceImgs
}

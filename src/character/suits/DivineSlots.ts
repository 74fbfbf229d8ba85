import { Lang } from '../../config/Lang'
import ShenzhuangView from '../../forging/dominate/ShenzhuangUI'
import { ItemConst } from '../../items/things/ItemConst'

/** A page that raises the ten slots for the gear of gods and demons (神魔), with or without a piece: see `SlotsPage`. */
export abstract class DivineSlots extends ShenzhuangView {
  protected override readonly names = Lang.shenmoplacenames
  protected override readonly emptyPictures = ItemConst.roleVereDiPlaceImgs
}

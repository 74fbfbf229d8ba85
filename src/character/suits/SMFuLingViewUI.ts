import { DataAPI } from '../../core/DataAPI'
import { SULTTYPE } from '../../forging/bonus/suits'
import type { SlotParams } from '../../forging/levels/RaisingPage'
import { tracks } from '../../forging/levels/tracks'
import { DivineSlots } from './DivineSlots'

/** The row of `LangCfg` with the rules. */
const RULES = 42
/** The highest level of a spirit. */
const HIGHEST = 20

/** The page of the spirits (附灵) in the slots for the gear of gods and demons. */
export default class SMFuLingView extends DivineSlots {
  protected override readonly track = tracks.divineSpirits
  protected override readonly suit = SULTTYPE.fuling
  protected override readonly buttonText = '附 灵'
  protected override readonly rules = ['提示', DataAPI.getLang(RULES)] as const

  override refresh(params?: SlotParams | null): void {
    super.refresh({ ...params, maxLv: HIGHEST })
  }
}

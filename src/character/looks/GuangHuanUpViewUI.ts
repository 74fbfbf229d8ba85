import { ProtoId } from '../../../protocol/ids'
import { DataAPI } from '../../core/DataAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { UNADORNED } from '../../world/figures/RoleModelComp'
import { AuraPage } from './AuraPage'
import { halo } from './auras'

/** The page that raises the halo (光环) under the player's feet. */
export default class GuangHuanUpPanel extends AuraPage {
  protected readonly aura = halo

  /** The preview hides the soul ring, wings and fabao, which would cover the halo. */
  protected lookOf(tier: number) {
    const guangHuanId = DataAPI.getGuangHuanLevel(tier)?.uires ?? 0
    return { look: { ...UNADORNED, guangHuanId } }
  }
  /** Sends the request at once: there are no upgrade cards for the halo. */
  protected askStep(): void {
    NetAPI.sendMsg(ProtoId.C_350)
  }
  protected askWear(tier: number): void {
    if (!this.isWorn(tier)) NetAPI.sendMsg(ProtoId.C_351, { tier })
  }
}

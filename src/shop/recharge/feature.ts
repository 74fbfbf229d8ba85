// Purchases with real money: messages, and functions for other features.
import type { Purchased } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { fill } from '../../engine/needs'
import { rechargeManager } from '../../needs/rechargeManager'
import { RechargeManager } from './RechargeManager'

declare module '../../core/events' {
  interface Events {
    /** A purchase is complete: the ids of the gift and the product. */
    RECHARGE_SUCCESS: [message?: Purchased]
    RECHARGE_INFO_REFRESH: []
  }
}

const manager = () => RechargeManager.getInstance()

export default feature({
  fills: [
    fill(rechargeManager, {
      getRealeRmb: id => manager().getRealeRmb(id) ?? -1,
      sendRechargeById: (id, context) => RechargeManager.sendRechargeById(id, context),
    }),
  ],
  results: {
    [ProtoId.S_310]: (result, message) => manager().dealRechargeOkMsg(result, message),
    [ProtoId.S_311]: (result, message) => manager().dealMsg_1833(result, message),
  },
  // creates the manager, which requests nothing yet
  ready: () => manager().initGiftData(true),
  newDay: () => manager().initGiftData(false),
  ended: () => RechargeManager.destroyInstance(),
})

// The parameters of the cross-server dungeons (跨服副本).
import { params } from '../rows'

export default params('KuaFuFuBenConstCfg', {
  /** Seconds between two updates of the list of rooms. */
  refreshCd: 5,
})

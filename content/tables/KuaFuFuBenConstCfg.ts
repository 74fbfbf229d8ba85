import { params } from '../rows'

export default params('KuaFuFuBenConstCfg', {
  /** Seconds from one look at the list of rooms to the next. */
  refreshCd: 5,
})

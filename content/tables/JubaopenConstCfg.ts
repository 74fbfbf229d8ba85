// The parameters of the treasure bowl (聚宝盆).
import { params } from '../rows'

export default params('JubaopenConstCfg', {
  /** The number of free claims a day. */
  receiveCount: 10,
})

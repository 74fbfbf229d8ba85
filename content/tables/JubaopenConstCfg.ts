import { params } from '../rows'

export default params('JubaopenConstCfg', {
  /** Free claims a day. */
  receiveCount: 10,
})

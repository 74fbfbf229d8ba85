import { params } from '../rows'
export default params('ConstCfg', { bagInit: 60 })

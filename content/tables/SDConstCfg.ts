import { params } from '../rows'

export default params('SDConstCfg', { titleId: 147 })

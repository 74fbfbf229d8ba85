import { ofServer } from '../activities/passes'
import { params } from '../rows'

export default params('ZhanLingConstCfg', ofServer.values)

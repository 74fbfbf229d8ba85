import { ofServer } from '../activities/plans/passes'
import { params } from '../rows'

export default params('ZhanLingConstCfg', ofServer.values)

import { ofMerged } from '../activities/plans/passes'
import { params } from '../rows'

export default params('HeFuZhanLingConstCfg', ofMerged.values)

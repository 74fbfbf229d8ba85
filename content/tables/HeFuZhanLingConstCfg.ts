import { ofMerged } from '../activities/passes'
import { params } from '../rows'

export default params('HeFuZhanLingConstCfg', ofMerged.values)

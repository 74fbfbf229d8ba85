// The parameters of the battle pass after a merge (合服战令).
import { mergePass } from '../activities/plans/passes'
import { params } from '../rows'

export default params('HeFuZhanLingConstCfg', mergePass.values)

// The parameters of the battle pass (通行证).
import { serverPass } from '../activities/plans/passes'
import { params } from '../rows'

export default params('ZhanLingConstCfg', serverPass.values)

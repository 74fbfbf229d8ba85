import { fill } from '../engine/needs'
import { pfManger } from '../world/needs'
import { pfManger as entities } from '../world/needs.entities'
import { PfManger } from './PfManger'

fill(pfManger, { sendActionNode: moment => PfManger.sendActionNode(moment) })
fill(entities, { isDrovan: () => PfManger.isDrovan })

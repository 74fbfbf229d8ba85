import { fill } from '../engine/needs'
import { pfManger } from '../ui/needs.settings'
import { PfManger } from './PfManger'

fill(pfManger, { isDrovan: () => PfManger.isDrovan, isTestRoot: () => PfManger.isTestRoot })

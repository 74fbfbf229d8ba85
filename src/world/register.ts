import { GameAPI } from '../core/GameAPI'
import { critterNetDataManager, selfData } from '../core/needs.handlers'
import { fill } from '../engine/needs'
import { CritterNetDataManager } from './CritterNetDataManager'
import { SelfData } from './SelfData'

fill(selfData, {
  create: () => {
    GameAPI.selfData = new SelfData()
  },
})
fill(critterNetDataManager, {
  initPlayerAttrData: CritterNetDataManager.initPlayerAttrData,
  initMainData: CritterNetDataManager.initMainData,
})

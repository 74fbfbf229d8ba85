import { GameAPI } from '../core/GameAPI'
import { selfData } from '../core/needs.handlers'
import { fill } from '../engine/needs'
import { SelfData } from './SelfData'

fill(selfData, {
  create: () => {
    GameAPI.selfData = new SelfData()
  },
})

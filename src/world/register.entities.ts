import { GameAPI } from '../core/GameAPI'
import { critterManager, critterUtils, type Figure } from '../core/needs.handlers'
import { PoolManager, PoolType } from '../core/PoolManager'
import { fill } from '../engine/needs'
import type { Character } from './Character'
import type { CritterBase } from './CritterBase'
import { CritterManager } from './CritterManager'
import { CritterUtils } from './CritterUtils'
import { HeadItem } from './HeadItem'
import { HeadMonster } from './HeadMonster'
import { HeadNpc } from './HeadNpc'
import { HeadPlayer } from './HeadPlayer'
import { MapScene } from './MapScene'

PoolManager.define(PoolType.HeadPlayer, HeadPlayer.make)
PoolManager.define(PoolType.HeadMonster, HeadMonster.make)
PoolManager.define(PoolType.HeadNpc, HeadNpc.make)
PoolManager.define(PoolType.HeadItem, HeadItem.make)

MapScene.inhabitants = () => CritterManager.instance

const all = () => CritterManager.instance

fill(critterManager, {
  // what a message tells somebody to do is what those of its kind can
  getCritter: id => all().getCritter<CritterBase & Figure>(id),
  getNearCritters: (test, range) => all().getNearCritters<CritterBase & Figure>(test, null, range),
  removeCritter: id => all().removeCritter(id),
  addSelf: () => {
    const self = GameAPI.selfData
    if (self) GameAPI.self = all().addCritter<Character>(self.id, self.critterData)
  },
})
fill(critterUtils, { getLogicPosDir: CritterUtils.getLogicPosDir })

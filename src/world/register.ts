import { GameAPI } from '../core/GameAPI'
import { mapManager as commands } from '../core/needs.commands'
import { mapManager as pickUp } from '../core/needs.config'
import { attrChangeManager, critterNetDataManager, mapManager, selfData } from '../core/needs.handlers'
import { sceneEnd } from '../core/needs.start'
import { fill } from '../engine/needs'
import { AttrChangeManager } from './AttrChangeManager'
import { CritterNetDataManager } from './CritterNetDataManager'
import { MapManager } from './MapManager'
import { mapManager as entities } from './needs.entities'
import { SelfData } from './SelfData'

// ---- the player ----

fill(selfData, {
  create: () => {
    GameAPI.selfData = new SelfData()
  },
})
fill(critterNetDataManager, {
  initPlayerAttrData: CritterNetDataManager.initPlayerAttrData,
  initMainData: CritterNetDataManager.initMainData,
})
fill(attrChangeManager, { setPlayerAttr: AttrChangeManager.setPlayerAttr })

// ---- the map; its manager begins with the first call and ends with the scene ----

const manager = () => MapManager.getInstance()

fill(mapManager, {
  curMapId: () => manager().curMapId,
  forgetLastMap: () => {
    manager().lastMapId = ''
  },
  doEnterMap: (map, x, y, dir) => manager().doEnterMap(map, x, y, dir),
  leaveMap: map => manager().leaveMap(map),
  addUsers: message => manager().addUsers(message),
  addMonster: message => manager().addMonster(message),
  addDropItem: drop => manager().addDropItem(drop),
  addDropsItems: message => manager().addDropsItems(message),
  addEyeParters: message => manager().addEyeParters(message),
  addParter: partner => manager().addParter(partner),
  addEyePets: message => manager().addEyePets(message),
  updatePickPet: pet => manager().updatePickPet(pet),
  addTraps: message => manager().addTraps(message),
  removeCritter: id => manager().removeCritter(id),
  removeCritters: message => manager().removeCritters(message),
  critterDie: id => manager().critterDie(id),
  critterReliveResp: message => manager().critterReliveResp(message),
  doUserTranserform: (id, look) => manager().doUserTranserform(id, look),
  updateCritterModel: bag => manager().updateCritterModel(bag),
  updateHunHuanEffect: figure => manager().updateHunHuanEffect(figure),
  updateOtherWing: message => manager().updateOtherWing(message),
  updateOtherFabao: message => manager().updateOtherFabao(message),
})
fill(commands, {
  enterMap: map => manager().enterMap(map),
  fly2Npc: (npc, command) => void manager().fly2Npc(npc, command),
  flyByTransfer: transfer => void manager().flyByTransfer(transfer),
})
fill(pickUp, { mapCheckSelfPick: () => MapManager.mapCheckSelfPick })
fill(entities, { isMapChanging: () => MapManager.isMapChanging })
fill(sceneEnd, { MapManager: () => MapManager.destroyInstance() })

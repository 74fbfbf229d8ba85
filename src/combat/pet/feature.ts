// The pet that follows the player and picks up his drops.
import { feature } from '../../core/feature'
import { fill } from '../../engine/needs'
import { petPickManager } from '../../needs/petPickManager'
import { PetPickManager } from './PetPickManager'

export default feature({
  fills: [
    fill(petPickManager, {
      isPicking: PetPickManager.isPicking,
      isAtWork: PetPickManager.isAtWork,
      hasLeft: PetPickManager.hasLeft,
      hasWork: PetPickManager.hasWork,
      hasPetPick: PetPickManager.hasPetPick,
      addPickPet: PetPickManager.addPickPet,
      removePickPet: PetPickManager.removePickPet,
      updateMoveSpeed: PetPickManager.updateMoveSpeed,
      remNeedPickItemById: PetPickManager.remNeedPickItemById,
    }),
  ],
  ended: PetPickManager.destroy,
})

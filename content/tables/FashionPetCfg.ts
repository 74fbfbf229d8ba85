// The pets of the wardrobe (跟宠).
import { petSkill, pets, petWorth } from '../character/wardrobe'
import { rows } from '../rows'

export default rows(
  'FashionPetCfg',
  { references: { needItem: 'ItemCfg', skillId: 'FakeSkillCfg' } },
  pets.map(pet => ({
    id: pet.id,
    name: pet.name,
    res: pet.res,
    pick: pet.pick ?? 0,
    way: pet.how,
    from: pet.from,
    needItem: [[pet.item, 1]] as [string, number][],
    skillId: [petSkill(pet)],
    ...petWorth(pet),
  })),
)

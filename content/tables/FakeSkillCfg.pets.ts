// The skills of pets (跟宠). Players read about such skills, but never cast them.
import { petSkill, pets } from '../character/wardrobe'
import { rows } from '../rows'

export default rows(
  'FakeSkillCfg',
  pets.map(pet => {
    const { name, desc, icon, magic } = pet.skill
    const given = magic ? { magic: [magic[0]], magicPars: [magic[1]] } : { magic: [], magicPars: [] }
    return { id: petSkill(pet), name, desc, icon, lv: 1, ...given }
  }),
)

import { rows } from '../rows'

export default rows('FashionPetCfg', [
  { id: '1', name: '灵狐', res: 605101, pick: 1 },
  { id: '2', name: '玉龟', res: 605102 },
])

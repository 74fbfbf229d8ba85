import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_points', code: 691, value: '积累尚浅' },
  { id: 'e_lives_need', code: 692, value: '需要达到p{0}转' },
])

// The battle shield (战盾).
import { track } from '../track'

export default track({
  system: 'so_xuanbing',
  steps: 80,
  material: { id: '261127', name: '玄铁战魂', icon: 'shield-echoes', quality: 4 },
  use: '铸炼战盾',
})

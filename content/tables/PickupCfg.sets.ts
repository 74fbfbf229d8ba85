import { rows } from '../rows'

export default rows('PickupCfg', { key: ['classify'] }, [{ classify: 3, name: '套装' }])

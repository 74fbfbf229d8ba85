// The buff of frenzy (狂暴之力), which players buy and keep until another player defeats them.
import { rows } from '../rows'

export default rows('BuffCfg', { references: { id: 'BuffWordsCfg' } }, [
  { id: 'KuangBaoZhiLi', icon: '10060', showToOther: 1, showlv: 1, attack: 0.1, shield: 0.05 },
])

import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { rows } from '../rows'

export default rows('FamilyActiveCfg', [
  {
    ...{
      id: 'family_juanxian',
      name: '行会捐献',
      icon: 'swap-bag',
      cmd: ['show', PANEL_ID.FamilyJuanXianPanel],
    },
    desc: '捐献元宝与灵符，换取个人贡献，充盈行会资金。',
  },
  {
    ...{ id: 'family_red', name: '行会红包', icon: 'envelope', cmd: ['show', PANEL_ID.FamilyRedPackage] },
    desc: '会中兄弟发的红包，手快有，手慢无。',
  },
  {
    ...{
      id: 'family_store',
      name: '行会仓库',
      icon: 'locked-chest',
      cmd: ['show', PANEL_ID.FamilyStorePanel],
      lv: 2,
    },
    desc: '闲置的装备存入仓库，用积分换取合用的那一件。',
  },
  { id: 'family_boss', name: '行会首领', desc: '召集全会之力，共讨盘踞一方的魔头。' },
])

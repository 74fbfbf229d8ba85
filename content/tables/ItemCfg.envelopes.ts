import { packetOf, recharges } from '../boxes'
import { rows } from '../rows'
import { item, POTION } from './ItemCfg'
import { LINGFU } from './RechargeCfg'

export default rows(
  'ItemCfg',
  { key: ['itemId'] },
  recharges.map(yuan =>
    item(packetOf(yuan), `${yuan}元充值红包`, 'envelope', {
      quality: yuan > 1 ? 5 : 4,
      typeMain: POTION,
      canUse: 1,
      classify: 104,
      needJob: 3,
      discard: 0,
      stack: 10,
      batchUseAttr: 'M_BindRecharge',
      useAttr: ['M_BindRecharge'],
      useAttrPars: [yuan],
      desc: `打开即充值${yuan}元，得绑定灵符${yuan * LINGFU}，并计入各项充值活动。`,
      getWay: '七日登录与周末狩猎可得。',
    }),
  ),
)

// The items of guilds (行会): the token for founding one, and the order that calls its members.
import { ITEM } from '../items/ids'
import { rows } from '../rows'
import { CATEGORY, item } from './ItemCfg'

export default rows('ItemCfg', { key: ['itemId'] }, [
  item(ITEM.guildToken, '行会令牌', 'tower-flag', {
    quality: 4,
    canUse: 0,
    classify: CATEGORY.medicine,
    desc: '持此令牌可创建一个行会，自任会长。元宝商城有售。',
  }),
  item(ITEM.guildCall, '召集令', 'trumpet-flag', {
    quality: 3,
    canUse: 1,
    classify: CATEGORY.medicine,
    useAttr: ['M_CallGuild'],
    // `M_CallGuild` takes no parameter: the minute for which a call is valid is in `server/social/guild/call.ts`
    useAttrPars: [1],
    useCD: 'call',
    useCDPars: 60_000,
    desc: '召集行会中在线的兄弟姐妹来到身边，一分钟内有效。',
  }),
])

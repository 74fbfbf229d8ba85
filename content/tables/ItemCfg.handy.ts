// The elixir (太和丹) and the two talismans (御风符, 金刚符).
import type { ItemRow } from '../../src/items/tables'
import { MAX_HEALING_IN_DUELS } from '../drops'
import { ELIXIR, GUARD, HANDY_FROM, WHIRL } from '../items/handy'
import { rows } from '../rows'
import { potion, tenths } from './ItemCfg'

const handy = (id: string, name: string, icon: string, more: Partial<ItemRow>): ItemRow =>
  potion(id, name, icon, { quality: 3, needLv: HANDY_FROM, ...more })
const talisman = (
  { id, buff, time, cooldown }: typeof WHIRL,
  name: string,
  icon: string,
  desc: string,
): ItemRow =>
  handy(id, name, icon, {
    useAttr: ['M_AddBuff'],
    useAttrPars: [buff, time],
    useCDPars: cooldown,
    desc: `${desc}与玩家交手时不可用。`,
  })
const seconds = (time: number): string => `${time / 1000}秒`

export default rows('ItemCfg', { key: ['itemId'] }, [
  handy(ELIXIR.id, '太和丹', 'square-bottle', {
    useAttr: ['M_AddHp', 'M_AddMp'],
    useAttrPars: [ELIXIR.part, ELIXIR.part],
    useCD: 'hp',
    useCDPars: 4_000,
    desc: `瞬回药，立即恢复${tenths(ELIXIR.part)}生命与${tenths(ELIXIR.part)}魔法。与玩家交手时生命至多恢复${tenths(MAX_HEALING_IN_DUELS)}。`,
  }),
  talisman(WHIRL, '御风符', 'whirlwind', `化身旋风${seconds(WHIRL.time)}，怪物无从察觉，出手即止。`),
  talisman(
    GUARD,
    '金刚符',
    'energy-shield',
    `金光护体${seconds(GUARD.time)}，受到的伤害减少${GUARD.shield * 100}%。`,
  ),
])

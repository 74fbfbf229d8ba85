// The buffs (状态): their icons, colours and effects. `BuffWordsCfg` has their names. Ids begin with `ZS`, `FS` or `DS` for
// those of warriors, mages and taoists, and with `GW` for those of monsters. An icon is that of the skill with this number.
import { BUFFTAG } from '../../src/config/enums'
import { rows } from '../rows'

/** Makes the column `pars`, which has the value of each tag at the position of its number. */
export function tags(values: Partial<Record<BUFFTAG, number>>): number[] {
  return Array.from({ length: BUFFTAG.MAX }, (_, tag) => values[tag as BUFFTAG] ?? 0)
}
const { MOVE, ATTACK, EFFECT, COLOR, FREEZE } = BUFFTAG

// effects that a figure shows while it has a buff
const ICE_SHIELD = 317003
const FLAMES = 110202
export const GOLD_SHIELD = 317004
// effects that it shows once when the buff ends
export const SHIELD_GONE = 110303
const ICE_GONE = 110403
const SEEN_AGAIN = 120201

export default rows('BuffCfg', { references: { id: 'BuffWordsCfg' } }, [
  {
    id: 'ZS_XuanYun',
    icon: '10020',
    showToOther: 1,
    showlv: 1,
    pars: tags({ [MOVE]: 1, [ATTACK]: 1, [COLOR]: 0xffe890 }),
  },
  {
    id: 'ZS_ZhanYi',
    icon: '10060',
    showToOther: 1,
    showlv: 2,
    attack: 0.3,
    pars: tags({ [COLOR]: 0xffc890 }),
  },
  {
    id: 'ZS_ZhuoShao',
    icon: '10040',
    showToOther: 1,
    showlv: 3,
    tick: [1_000, 0.2],
    pars: tags({ [EFFECT]: FLAMES, [COLOR]: 0xff9a70 }),
  },
  {
    id: 'FS_MoFaDun',
    icon: '11030',
    showToOther: 1,
    showlv: 1,
    shield: 0.4,
    pars: tags({ [EFFECT]: ICE_SHIELD, [COLOR]: 0xdcf2ff }),
    removeEffect: SHIELD_GONE,
  },
  {
    id: 'FS_BingDong',
    icon: '11040',
    showToOther: 1,
    showlv: 5,
    pars: tags({ [MOVE]: 1, [ATTACK]: 1, [FREEZE]: 1, [COLOR]: 0x80c8ff }),
    removeEffect: ICE_GONE,
  },
  {
    id: 'DS_ShiDuShu',
    icon: '12010',
    showToOther: 1,
    showlv: 4,
    tick: [2_000, 0.35],
    twiceFrom: 6,
    pars: tags({ [COLOR]: 0xc8f4a8 }),
  },
  { id: 'DS_YinShen', icon: '12020', needShow: 1, hides: 1, removeEffect: SEEN_AGAIN },
  {
    id: 'DS_FuLing',
    icon: '12090',
    showToOther: 1,
    showlv: 2,
    pars: tags({ [MOVE]: 1, [COLOR]: 0xd8b8ff }),
  },
  {
    id: 'MaBi',
    icon: '10020',
    showToOther: 1,
    showlv: 1,
    pars: tags({ [MOVE]: 1, [ATTACK]: 1, [COLOR]: 0xd8c8ff }),
  },
  {
    id: 'FuHuo',
    icon: '11030',
    showToOther: 1,
    showlv: 1,
    shield: 0.9,
    pars: tags({ [EFFECT]: GOLD_SHIELD, [COLOR]: 0xfff0b0 }),
    removeEffect: SHIELD_GONE,
  },
  {
    id: 'GW_ZhongDu',
    icon: '12010',
    needShow: 1,
    showlv: 4,
    tick: [2_000, 0.3],
    pars: tags({ [COLOR]: 0xc8f4a8 }),
  },
  {
    id: 'GW_BingDong',
    icon: '11040',
    needShow: 1,
    showlv: 5,
    pars: tags({ [MOVE]: 1, [ATTACK]: 1, [FREEZE]: 1, [COLOR]: 0x80c8ff }),
    removeEffect: ICE_GONE,
  },
  {
    id: 'GW_XuanYun',
    icon: '10020',
    needShow: 1,
    showlv: 1,
    pars: tags({ [MOVE]: 1, [ATTACK]: 1, [COLOR]: 0xffe890 }),
  },
  {
    id: 'GW_ZhuoShao',
    icon: '10040',
    needShow: 1,
    showlv: 3,
    tick: [1_000, 0.2],
    pars: tags({ [EFFECT]: FLAMES, [COLOR]: 0xff9a70 }),
  },
  { id: 'GW_ChanRao', icon: '12060', needShow: 1, showlv: 2, pars: tags({ [MOVE]: 1, [COLOR]: 0xb8b070 }) },
  {
    id: 'GW_KuangNu',
    icon: '10060',
    showToOther: 1,
    showlv: 6,
    attack: 0.5,
    pars: tags({ [COLOR]: 0xff6050 }),
  },
  // the boss loses it as soon as its last guard falls
  {
    id: 'GW_HuFa',
    icon: '11030',
    showToOther: 1,
    showlv: 7,
    shield: 0.85,
    pars: tags({ [COLOR]: 0xffe08a }),
  },
])

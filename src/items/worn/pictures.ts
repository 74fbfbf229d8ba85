import { type Pictures, SHADE } from '../../ui/widgets/catalogue'

export default {
  names: {
    role_icon_wuqi: { icon: 'broadsword', color: SHADE },
    role_icon_yifu: { icon: 'robe', color: SHADE },
    role_icon_toukui: { icon: 'visored-helm', color: SHADE },
    role_icon_xianglian: { icon: 'necklace', color: SHADE },
    role_icon_zuowan: { icon: 'bracer', color: SHADE },
    role_icon_youwan: { icon: 'bracer', color: SHADE },
    role_icon_zuojie: { icon: 'ring', color: SHADE },
    role_icon_youjie: { icon: 'ring', color: SHADE },
    role_icon_yaodai: { icon: 'belt', color: SHADE },
    role_icon_xiezi: { icon: 'boots', color: SHADE },
  },
} satisfies Pictures

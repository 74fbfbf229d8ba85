// The icons of the main screen, by the names that the code uses.
import { BLUE, GOLD, JADE, type Pictures, RED } from '../../ui/widgets/catalogue'
import { lookOfThing } from '../../ui/widgets/things'

export default {
  names: {
    main_yuanbao: lookOfThing('gold-stack'),
    main_fuwen: lookOfThing('rune-stone'),
    main_rongyu: lookOfThing('laurel-crown'),
    main_expIcon: { icon: 'sparkles', color: BLUE },
    main_tongbao: lookOfThing('token'),
    main_job0: { icon: 'broadsword', color: '#ef7a4d' },
    main_job1: { icon: 'fire-ring', color: '#7fb8ff' },
    main_job2: { icon: 'yin-yang', color: JADE },
    main_switch_select: { icon: 'two-coins', color: '#e0a060' },
    main_switch_normal: { icon: 'crossed-swords', color: '#ef7a4d' },
    mainui_user: { icon: 'person', color: BLUE },
    main_map_left: { icon: 'fast-backward-button', color: GOLD },
    main_map_right: { icon: 'fast-forward-button', color: GOLD },
    mainui_piaoqiu_hb: { icon: 'envelope', color: '#ffd9a0' },
  },
  words: {
    // the attack modes, by the number of their `ATTACK_MODE`
    mode_0_: ['peace-dove', JADE],
    mode_1_: ['scales', GOLD],
    mode_2_: ['tower-flag', BLUE],
    mode_4_: ['crossed-swords', RED],
    mode_5_: ['portal', '#f08ab0'],
    mode_14_: ['team-idea', '#f0a050'],
    tisheng: ['upgrade', JADE],
  },
} satisfies Pictures

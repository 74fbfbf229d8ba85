// Icons for the pictures of this feature (see `Pictures`).
import type { Look } from '../../engine/page/pictures'
import { GOLD, GREY, type Pictures, RED } from '../../ui/widgets/catalogue'

/** An emblem for each rank of the league, and the numbers of its levels. */
function emblems(): Record<string, Look> {
  const ranks = [
    ['gladius', '#b7a48a'],
    ['broadsword', '#cfdbe0'],
    ['crossed-swords', '#7fe0b0'],
    ['swords-emblem', '#7fc4ff'],
    ['sword-array', '#cf8aff'],
    ['winged-sword', GOLD],
    ['sword-altar', RED],
  ] as const
  return Object.fromEntries([
    ...ranks.map(([icon, color], i) => [`battle_lv${i}`, { icon, color }] as const),
    ...[...'一二三四五'].map((text, i) => [`battle_num${i + 1}`, { text }] as const),
  ])
}

export default {
  names: {
    ...emblems(),
    battle_box1: { icon: 'chest', color: GOLD },
    battle_box2: { icon: 'open-treasure-chest', color: GREY },
    battle_3v3_sheng: { text: '胜' },
    battle_3v3_bai: { text: '败' },
    battle_success: { icon: 'laurels-trophy', color: GOLD },
    battle_fail: { icon: 'broken-shield', color: GREY },
    battle_success1: { text: '胜利' },
    battle_fail1: { text: '惜败' },
    battle_draw: { icon: 'crossed-swords', color: GREY },
    battle_draw1: { text: '平局' },
  },
  words: {
    battle: ['crossed-swords', RED],
    jingji: ['laurels-trophy', GOLD],
  },
} satisfies Pictures

import { LoaderManager } from '../../core/loading/LoaderManager'
import { type DigitFont, makeDigitFont } from '../../engine/canvas/digits'
import type { InkName } from '../../engine/page/digitSheet'

/** The picture fonts of numbers and words that float over a fight. `FONT_STYLES` shows which words they contain. */
export const Hurt_Font = {
  /** No text is shown. */
  None: '',
  /** The damage that the player takes. */
  diaoxue: 'bmfont/diaoxue',
  /** The damage that the partner deals. */
  chongwu: 'bmfont/petattack',
  /** Cutting damage. */
  qiege: 'bmfont/qiege',
  /** The damage that the player deals. */
  gongji: 'bmfont/gongji',
  /** Life that is gained. */
  xixue: 'bmfont/xixue',
  /** The damage of a critical hit. */
  baoji: 'bmfont/crit',
  /** Words such as "missed", without a number. */
  attackword: 'bmfont/attackword',
  /** Gains of the dragon slayer. */
  tulong: 'bmfont/tolongnum',
  /** Suppression damage. */
  yazhi: 'bmfont/yazhinum',
  /** Poison damage. */
  lvdu: 'bmfont/lvdu',
  /** Divine damage, its critical hits and its cutting damage. */
  veredi: 'bmfont/veredi',
  shenmobaoji: 'bmfont/shenmobaoji',
  shenmoqiege: 'bmfont/shenmoqiege',
} as const
export type Hurt_Font = (typeof Hurt_Font)[keyof typeof Hurt_Font]

/**
 * The styles of the fonts: colour, height, and the words that letters stand for. The main damage is large, additional
 * effects are small.
 */
export const FONT_STYLES: Record<
  Exclude<Hurt_Font, ''>,
  [ink: InkName, size: number, words?: Record<string, string>]
> = {
  [Hurt_Font.diaoxue]: ['red', 48],
  [Hurt_Font.gongji]: ['white', 44],
  [Hurt_Font.baoji]: ['gold', 62, { b: '暴击' }],
  [Hurt_Font.chongwu]: ['blue', 27, { h: '伙伴' }],
  [Hurt_Font.qiege]: ['orange', 27, { q: '切割' }],
  [Hurt_Font.xixue]: ['green', 28, { x: '吸血' }],
  [Hurt_Font.yazhi]: ['purple', 30, { w: '压制' }],
  [Hurt_Font.lvdu]: ['green', 27, { l: '中毒' }],
  [Hurt_Font.veredi]: ['purple', 30, { s: '神魔' }],
  [Hurt_Font.shenmobaoji]: ['purple', 58, { s: '神魔暴击' }],
  [Hurt_Font.shenmoqiege]: ['purple', 30, { s: '神魔切割' }],
  [Hurt_Font.attackword]: [
    'gold',
    50,
    { w: '未命中', s: '闪避', y: '免疫', 2: '致命一击', 3: '卓越一击', 4: '必杀一击', 5: '幸运一击' },
  ],
  [Hurt_Font.tulong]: [
    'gold',
    42,
    { h: '生命', b: '暴伤', y: '神魔暴伤', z: '神魔攻击', t: '攻击', k: ' 屠龙', _: '/' },
  ],
}

const fonts = new Map<string, Promise<DigitFont>>()

/** A picture font, which is drawn when it is first needed. */
export function hurtFont(name: Exclude<Hurt_Font, ''>): Promise<DigitFont> {
  let font = fonts.get(name)
  if (!font) {
    font = makeDigitFont(...FONT_STYLES[name])
    fonts.set(name, font)
  }
  return font
}

for (const name of Object.values(Hurt_Font)) if (name) LoaderManager.defineFont(name, () => hurtFont(name))

import type { Look } from '../../engine/page/pictures'

// The emotes of the chat: forty faces, combined as SVG from a few eyes and mouths, and the signs after them. They need
// no picture files.
//
// A face fills a square of 48 by 48. Its eyes are at x 16 and 32 and y 20, its mouth is around (24, 33). `d` is the
// path of an SVG shape.

const INK = '#5a3010'
const WATER = '#58b4ef'
const line = (d: string, width = 2.4, color = INK): string =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`
const area = (d: string, color: string): string => `<path d="${d}" fill="${color}"/>`
const dot = (x: number, y: number, rx: number, ry: number, color = INK): string =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${color}"/>`
/** Draws something for each eye, at its x. */
const pair = (draw: (x: number) => string): string => draw(16) + draw(32)
const heart = (x: number, y: number, size: number): string =>
  `<path transform="translate(${x} ${y}) scale(${size})" d="M0 4C-7-1-4-6 0-3 4-6 7-1 0 4z" fill="#e2342b"/>`
/** A tear, or a drop of sweat. */
const drop = (x: number, y: number, size = 1): string =>
  `<path transform="translate(${x} ${y}) scale(${size})" d="M0-5C3-1 4 1 4 2.5A4 4 0 0 1-4 2.5C-4 1-3-1 0-5z" fill="${WATER}" stroke="#2c7ab5" stroke-width=".7"/>`
/** A round eye that looks in the direction (dx, dy). */
const ball = (x: number, dx: number, dy: number): string =>
  `<circle cx="${x}" cy="20" r="5" fill="#fff" stroke="${INK}" stroke-width="1.3"/>${dot(x + dx, 20 + dy, 2, 2)}`
const sign = (text: string, x: number, y: number, size: number, color = INK): string =>
  `<text x="${x}" y="${y}" font-family="sans-serif" font-weight="900" font-size="${size}" fill="${color}">${text}</text>`
/** A hand, turned by so many degrees. */
const hand = (x: number, y: number, turn = 0): string =>
  `<g transform="translate(${x} ${y}) rotate(${turn})"><path d="M-6 5c-2-4-1-9 1-9l1 3 0-6c0-2 3-2 3 0l0-1c0-2 3-2 3 0l0 2c1-2 3-1 3 1l0 6c0 5-3 8-6 8s-4-1-5-4z" fill="#ffdf9a" stroke="${INK}" stroke-width="1.3" stroke-linejoin="round"/></g>`

const eyes = {
  open: pair(x => dot(x, 20, 2.6, 3.5) + dot(x + 0.9, 18.6, 0.9, 0.9, '#fff')),
  glad: pair(x => line(`M${x - 4} 21.5q4-6 8 0`)),
  shut: pair(x => line(`M${x - 4} 19.5q4 4 8 0`)),
  flat: pair(x => line(`M${x - 4} 20h8`)),
  wink: dot(16, 20, 2.6, 3.5) + dot(16.9, 18.6, 0.9, 0.9, '#fff') + line('M28 21.5q4-6 8 0'),
  loving: pair(x => heart(x, 20, 1.15)),
  greedy: pair(
    x =>
      `<circle cx="${x}" cy="20" r="5.2" fill="#ffe9a0" stroke="#8a5a12" stroke-width="1.8"/><path d="M${x - 1.7} 18.3h3.4v3.4h-3.4z" fill="#8a5a12"/>`,
  ),
  wide: pair(x => ball(x, 0, 0)),
  up: pair(x => ball(x, 0.6, -3)),
  aside: pair(x => ball(x, 2.7, 0.5)),
  tight: line('M12.5 16.5l6.5 3.5-6.5 3.5M35.5 16.5l-6.5 3.5 6.5 3.5'),
  crossed: pair(x => line(`M${x - 3} 17l6 6m0-6l-6 6`)),
  dizzy: pair(x => line(`M${x} 20.5q2-2 0-2.5t-2.5 2.5 2.5 3.5 4.5-3.5-4-5.5`, 1.7)),
  angry: pair(x => dot(x, 21.5, 2.4, 2.8)) + line('M11 14.5l9 4M37 14.5l-9 4', 2.8),
  sad: pair(x => dot(x, 21, 2.5, 3.2)) + line('M11.5 17l7-3.5M36.5 17l-7-3.5', 2.2),
  sunglasses: `${area('M6 15h36l-1.5 2.5q-1 8-8 8-6 0-7.5-7h-2q-1.5 7-7.5 7-7 0-8-8z', '#21282c')}${line('M12 18l4 4M29 18l4 4', 1.3, '#8fb4c4')}`,
}

const mouths = {
  smile: line('M16 30q8 8 16 0'),
  small: line('M19.5 32q4.5 3.5 9 0'),
  laugh: `${area('M14 28h20q-1 11.5-10 11.5T14 28z', '#7d1f17')}${area('M15 28h18l-.6 3H15.6z', '#fff')}${area('M18.5 37q5.5-5 11 0-5.5 4.5-11 0z', '#f2705f')}`,
  smirk: line('M18 34q8 1 12-5'),
  flat: line('M17.5 33h13'),
  wavy: line('M14.5 33.5q3.2-4 6.4 0t6.4 0 6.4 0'),
  frown: line('M16.5 36q7.5-7.5 15 0'),
  o: dot(24, 34, 3, 3.8, '#7d1f17'),
  scream: dot(24, 34, 5.5, 6.5, '#7d1f17'),
  tongue: `${line('M15 29.5q9 6 18 0')}${area('M22 32.5h8v4.5a4 4 0 0 1-8 0z', '#f2705f')}`,
  kiss: line('M22.5 29q4.5 1 0 3.5 4.5 1.5 0 4', 2.2),
  teeth: `<rect x="15" y="29" width="18" height="8" rx="3.5" fill="#fff" stroke="${INK}" stroke-width="1.6"/>${line('M19.5 29.5v7M24 29.5v7M28.5 29.5v7M15.5 33h17', 1)}`,
  zip: line('M15 33h18', 2.2) + line('M18 30.5l2 5m2.5-5l2 5m2.5-5l2 5', 1.6),
  howl: `${area('M15 38.5q9-14 18 0-9 3-18 0z', '#7d1f17')}`,
}

const blush = pair(x => dot(x + (x < 24 ? -4.5 : 4.5), 28, 4, 2.5, '#f0705499'))
/** Streams of tears. */
const streams = pair(x => area(`M${x - 3} 23h6l1.5 17q-4.5 3-9 0z`, '#7cc8f5dd'))
// the skins, each with a light, a middle and a dark colour
const gold = ['#fff2b0', '#f7c445', '#d0851c'] as const
const red = ['#ffc9a0', '#ee6a3e', '#b02a18'] as const
const green = ['#eef7b0', '#a9c84a', '#678a22'] as const
const blue = ['#e6f7ff', '#86c3e8', '#3f7fb0'] as const
const pale = ['#fff', '#e6e2d3', '#a9a28c'] as const

/** The parts of a face as SVG, and its skin. */
type Face = readonly [eyes: string, mouth: string, extra?: string, skin?: readonly [string, string, string]]

const faces: readonly Face[] = [
  [eyes.open, mouths.smile],
  [eyes.glad, mouths.laugh],
  [eyes.glad, mouths.smile, blush + hand(27, 36, -25)],
  [eyes.glad, mouths.laugh, drop(8, 24) + drop(40, 24)],
  [eyes.wink, mouths.smile],
  [eyes.shut, mouths.small, blush],
  [eyes.loving, mouths.laugh],
  [eyes.wink, mouths.kiss, heart(34, 34, 1.3)],
  [eyes.tight, mouths.tongue],
  [eyes.flat, mouths.smirk, blush],
  [eyes.sunglasses, mouths.smirk],
  [eyes.loving, mouths.smile, drop(32, 37, 1.1)],
  [eyes.wide, mouths.flat],
  [eyes.flat, mouths.flat, drop(39, 13, 1.2)],
  [eyes.up, mouths.flat],
  [eyes.up, mouths.smirk, hand(17, 39, 15)],
  [eyes.aside, mouths.o, sign('?', 33, 15, 19, '#b3261e')],
  [eyes.wide, mouths.o],
  [eyes.wide, mouths.scream, line('M15 4v5M24 2.5v5M33 4v5', 2), blue],
  [eyes.glad, mouths.wavy, drop(39, 12, 1.4)],
  [eyes.sad, mouths.wavy, blush],
  [eyes.sad, mouths.frown, drop(14, 29, 1.1)],
  [eyes.shut, mouths.howl, streams],
  [eyes.sad, mouths.frown],
  [eyes.angry, mouths.frown],
  // a swollen vein on the forehead
  [eyes.angry, mouths.teeth, line('M34 6l2 4 4-2M36 4l4 2-2 4', 1.8, '#8a0f08'), red],
  [eyes.aside, mouths.frown],
  // a finger on the lips
  [eyes.open, mouths.o, line('M24 26v13', 4.5, INK) + line('M24 26v13', 2.4, '#ffdf9a')],
  [eyes.open, mouths.zip],
  [eyes.dizzy, mouths.wavy],
  [eyes.shut, mouths.o, sign('z', 32, 15, 13, '#2f6f9c') + sign('Z', 38, 10, 14, '#2f6f9c')],
  [eyes.flat, mouths.scream, drop(37, 22, 0.9)],
  // a mask in place of the mouth
  [
    eyes.sad,
    '',
    `<path d="M11 27q13-4 26 0v8q-13 9-26 0z" fill="#f4f7f7" stroke="#8fa5a8" stroke-width="1.3"/>${line('M5 24l6 4M43 24l-6 4M15 31h18M15 34.5h18', 1.2, '#8fa5a8')}`,
  ],
  // sick
  [eyes.tight, area('M18 30h12l2.5 13q-8.5 4-17 0z', '#6fae2c'), '', green],
  [eyes.glad, mouths.smile, hand(39, 33, 20)],
  [eyes.greedy, mouths.laugh],
  // the horns of a devil
  [eyes.angry, mouths.smile, area('M5 13Q1 6 5 1q2 6 9 7zM43 13q4-7 0-12-2 6-9 7z', '#8a1c15'), red],
  // the halo of an angel
  [
    eyes.glad,
    mouths.small,
    `${blush}<ellipse cx="24" cy="4.5" rx="11" ry="3" fill="none" stroke="#fff3b8" stroke-width="2.2"/>`,
  ],
  // a skull
  [
    pair(x => dot(x, 21, 4.8, 5.5)),
    line('M18 33v6M22 33.5v6M26 33.5v6M30 33v6M15 33h18', 1.8),
    area('M24 25l2 4h-4z', INK),
    pale,
  ],
  // shivering with cold
  [eyes.tight, mouths.teeth, line('M2 20l3 2-3 2 3 2M46 20l-3 2 3 2-3 2', 1.5, '#3f7fb0'), blue],
]

/** The emotes after the faces. */
const signs: readonly Look[] = [
  { icon: 'thumb-up', color: '#f2c14e' },
  { icon: 'shaking-hands', color: '#f2c14e' },
  { icon: 'hearts', color: '#ef5a45' },
  { icon: 'broken-heart', color: '#ef5a45' },
  { icon: 'rose', color: '#f08ab0' },
  { icon: 'envelope', color: '#ef5a45' },
  { icon: 'gold-stack', color: '#f2c14e' },
  { icon: 'asian-lantern', color: '#ef5a45' },
  { icon: 'broadsword', color: '#a9dcf5' },
  { icon: 'beer-stein', color: '#e0a868' },
  { icon: 'firework-rocket', color: '#ef5a45' },
  { icon: 'moon', color: '#f2d48a' },
  { icon: 'sun', color: '#f2c14e' },
  { icon: 'focused-lightning', color: '#5fb4f5' },
  { icon: 'peach', color: '#f08ab0' },
]

function drawFace([eyePair, mouth, extra = '', [light, middle, dark] = gold]: Face): string {
  const head = `<defs><radialGradient id="a" cx=".38" cy=".28" r=".8"><stop offset="0" stop-color="${light}"/><stop offset=".5" stop-color="${middle}"/><stop offset="1" stop-color="${dark}"/></radialGradient></defs><circle cx="24" cy="25" r="20.5" fill="url(#a)" stroke="#6a3d0e" stroke-width="1.6"/>`
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48">${head}${eyePair}${mouth}${extra}</svg>`
}

/** The look of an emote by the name of its picture, from "img_biaoqing01" on. Undefined for other names. */
export function emoteOf(name: string): Look | undefined {
  const number = Number(/^img_biaoqing(\d\d)$/.exec(name)?.[1] ?? 0)
  const face = faces[number - 1]
  return face
    ? { image: `data:image/svg+xml;base64,${btoa(drawFace(face))}` }
    : signs[number - 1 - faces.length]
}

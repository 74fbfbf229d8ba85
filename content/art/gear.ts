// The icons of ordinary gear: weapons and clothes of each job, and what all jobs wear. Every five tiers have another
// shape, and each tier its colours.
import { ARMS, GARB } from './kinds'
import { paints } from './palettes'
import type { V3 } from './skeleton'
import { seen, solid, type Thing } from './thing'

/** The colours of the tiers, one tier a line: material, ornaments, shining parts, dark parts. */
export const tiers = `
  #b08a5c #c9a86a #7fd0b0 #5a4030
  #6f9a4a #d9b060 #ffb050 #4a3626
  #4c5f86 #c8d2dc #ff5a48 #232a3c
  #3fa08a #e8a850 #ffd86a #1f4a44
  #d8b070 #f2d488 #5fd0ff #7a5230
  #9fd4f2 #eef8ff #5fb4ff #3a6488
  #2f86d8 #f0d080 #6ff0e8 #163a78
  #d83a24 #ffc04a #ffe45a #5a1418
  #4a4e5c #d8dce8 #ff7a3a #1c1c26
  #c02a48 #ffd25a #ff9ac0 #5a1030
  #e8b830 #fff0b0 #ff4a30 #7a2c10
  #d86ac0 #ffd8f0 #a06aff #5a2468
  #58c8f0 #f4fcff #9af4ff #1a5088
  #3a7a60 #c8e8b0 #7aff9a #12302c
  #f0a030 #fff0a0 #ff5a2a #7a3c14
  #a82a1c #ff9a30 #ffe060 #2c1014
  #1c4cb0 #ffd060 #58e0ff #0c1e58
  #b01828 #f0c8a0 #ff4a5a #26080e
  #6a2ab8 #e8b0ff #ff6ae0 #220c44
  #2c9a80 #ffe08a #8affd0 #0c3c3a
  #3c3a88 #a8c0ff #6af0ff #12103a
  #1e7a3c #e0ff80 #b0ff4a #0a2a18
  #2a3a7a #ffe070 #fff08a #0e1238
  #e8e4ff #ffd36a #b08aff #6a58b0
  #2a2838 #ffe9a0 #ff8af0 #0c0a14`
  .trim()
  .split('\n')
  .map(line => {
    const [Body = '', Trim = '', Light = '', Dark = ''] = line.trim().split(' ')
    return paints({ Body, Trim, Light, Dark })
  })

/** A piece of gear: its icon's name, the file in glsl/ with its shape, the shape, and how it is turned. */
type Kind = readonly [icon: string, model: 'arms' | 'garb', kind: number, turned: V3]

/** How weapons are turned. */
const aslant = [0.1, 0.45, 0.75] as const
const kinds: readonly Kind[] = [
  ['broadsword', 'arms', ARMS.greatsword, aslant],
  ['orb-wand', 'arms', ARMS.staff, aslant],
  ['katana', 'arms', ARMS.sword, aslant],
  ['chest-armor', 'garb', GARB.cuirass, [0, 0.25, 0]],
  ['cape', 'garb', GARB.mageRobe, [0, 0.2, 0]],
  ['robe', 'garb', GARB.taoistRobe, [0, -0.2, 0]],
  ['visored-helm', 'garb', GARB.helmet, [0.05, 0.45, 0]],
  ['necklace', 'garb', GARB.necklace, [-0.1, 0.15, 0]],
  ['bracer', 'garb', GARB.bracer, [-0.3, 0.35, 0.6]],
  ['ring', 'garb', GARB.ring, [0.25, 0.45, 0.1]],
  ['belt', 'garb', GARB.belt, [0.45, 0.2, 0]],
  ['boots', 'garb', GARB.boots, [0.1, 0.7, 0]],
]

type Dyes = Record<string, number[]>
/** The colours of a taoist's robe: white, with the colour of the tier on its borders. */
const bleached = ({ uBody = [], ...others }: Dyes): Dyes => ({
  ...others,
  uBody: uBody.map(part => part * 0.25 + 0.72),
  uDark: uBody,
})

/** A mixture of two colours, as `towards` in palettes.ts makes it of their texts. */
const mix = (a: readonly number[], b: readonly number[], share: number) =>
  a.map((value, i) => value + ((b[i] ?? 0) - value) * share)

const GOLD = [1, 0.76, 0.22]
const RUBY = [1, 0.24, 0.28]
const SAPPHIRE = [0.24, 0.76, 1]
/** The colours of a boss's gear: gilded, and mainly in the colour that only the shining parts of ordinary gear have. */
const gilded = ({ uBody = [], uTrim = [], uLight = [], ...others }: Dyes): Dyes => ({
  ...others,
  // darker and richer than the shining parts were
  uBody: mix(uLight, uBody, 0.2).map(part => part ** 1.35 * 0.92),
  uTrim: mix(uTrim, GOLD, 0.8),
  // gems stand out from the body: blue ones on a red body, red ones on a blue one
  uLight: (uLight[0] ?? 0) > (uLight[2] ?? 0) ? SAPPHIRE : RUBY,
})

export const gear: Thing[] = kinds.flatMap(([icon, model, kind, turned]) =>
  tiers.flatMap((dyes, i) =>
    // the gear of bosses has a "b" behind its name, and as many ornaments as ordinary gear five tiers later
    ['', 'b'].map((suffix): Thing => {
      const isOfBoss = suffix === 'b'
      const grade = Math.min(5, Math.floor(i / 5) + (isOfBoss ? 2 : 1))
      // the first sword is the sabre that newcomers hold
      const shape = icon === 'broadsword' && i === 0 ? ARMS.sabre : kind
      const colors = isOfBoss ? gilded(dyes) : dyes
      return {
        name: `${icon}_${i + 1}${suffix}`,
        shader: solid(model, { KIND: shape, GRADE: grade }),
        shot: { ...(icon === 'robe' ? bleached(colors) : colors), ...seen(turned) },
        halo: isOfBoss || grade > 2 ? 2 + grade : 0,
      }
    }),
  ),
)

// The guardians of the palaces of the trigrams: for each of four elements a qilin, a general and a lord.
// Columns of `lord`: name, model id, size compared to a player, shader, moves.
import { animalColors, bodyColors, hairColors } from './bosses'
import { animal, upright, walker } from './creatures'
import { costumeColors, figureShader, weaponColors } from './folk'
import { armour, type FigureLook, HAIR, HELD, lady, robe, WALKER, WORN } from './kinds'
import { lord, person, regaliaColors, SIZE, withSmallFiles } from './lords'
import type { Recipe } from './recipe'

interface Element {
  name: string
  /** Model ids. */
  ids: readonly [qilin: number, general: number, lord: number]
  /** The colours of all three; `main` is that of cloth and scales. */
  hues: readonly [main: string, deep: string, pale: string, metal: string, shine: string, skin: string]
  /** Their weapons. */
  arms: readonly [general: number, lord: number]
  /** Dress, hair and headgear of the lord. */
  look: FigureLook
}
const elements: readonly Element[] = [
  {
    name: 'water',
    ids: [602159, 602199, 602203],
    hues: ['#2a72d0', '#142c64', '#e8f4ff', '#c8d8f0', '#5fdcff', '#fbe8e0'],
    arms: [HELD.trident, HELD.staff],
    look: { ...robe, STYLE: HAIR.topknot, SPIKES: 1 },
  },
  {
    name: 'fire',
    ids: [602180, 602200, 602204],
    hues: ['#d0301c', '#4c0e18', '#ffe6b0', '#ffcf4a', '#ff8a1c', '#f0b08c'],
    arms: [HELD.flamingSword, HELD.sword],
    look: { ...robe, STYLE: HAIR.topknot, BOARD: 1, BEARD: '.14' },
  },
  {
    name: 'thunder',
    ids: [602197, 602201, 602205],
    hues: ['#6c3cc8', '#26164c', '#fff2c0', '#ffd84a', '#ffe85a', '#e8d0e8'],
    arms: [HELD.hammer, HELD.brush],
    look: { ...robe, STYLE: HAIR.topknot, BEARD: '.22' },
  },
  {
    name: 'earth',
    ids: [602198, 602202, 602206],
    hues: ['#3f9450', '#3c2a1c', '#f4e8bc', '#dcb45c', '#9cff7a', '#ffe0c4'],
    arms: [HELD.axe, HELD.lantern],
    look: { ...lady },
  },
]

const qilin = walker(WALKER.qilin)

export const palaces: Recipe[] = elements.flatMap(({ name, ids, hues, arms, look }) => {
  const [qilinId, generalId, lordId] = ids
  const [generalWeapon, lordWeapon] = arms
  const [main, deep, pale, metal, shine, skin] = hues
  const isMan = look.SEX === 1
  const weapon = weaponColors(pale, '#ffffff', metal, deep, shine, main)
  const family = [
    lord(`qilin-of-${name}`, qilinId, 1.5, qilin, animal(animalColors(main, pale, deep, '#fff27a', shine))),
    lord(
      `general-of-${name}`,
      generalId,
      SIZE,
      figureShader(['hero', 'weapon', 'wear', 'regalia'], {
        ...armour,
        WEAR: WORN.helmet,
        WEAPON: generalWeapon,
        STOLE: 1,
        BULK: '.020',
      }),
      upright(
        {
          ...bodyColors(skin, deep, main, metal, metal, shine, deep, shine),
          ...costumeColors(main, metal, shine, metal),
          ...weapon,
          ...regaliaColors(shine, metal, shine, deep),
        },
        { aside: true },
      ),
    ),
    lord(
      `lord-of-${name}`,
      lordId,
      SIZE,
      person({ ...look, WEAPON: lordWeapon, STARS: 1 }),
      upright(
        {
          ...bodyColors(skin, main, pale, metal, metal, deep, deep, shine),
          // the lords are old men with white hair, but for the lady of the earth
          ...hairColors(isMan ? '#f0f0f6' : deep, '#ffffff', metal, main, shine),
          ...weapon,
          ...regaliaColors(main, metal, shine, deep),
        },
        { aside: true },
      ),
    ),
  ]
  return family.map(withSmallFiles)
})

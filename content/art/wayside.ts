// People on the hunting grounds. Like townspeople they only stand.
// Columns of `villager`: name, model id, size compared to a player, what is drawn, colours.
import { bodyColors, hairColors } from './bosses'
import { armedWith, model, standing } from './creatures'
import { costumeColors, figureShader, weaponColors } from './folk'
import {
  type FigureLook,
  HAIR,
  HELD,
  mageMan,
  mageWoman,
  plainMan,
  plainWoman,
  taoistMan,
  taoistWoman,
  WORN,
  warriorMan,
} from './kinds'
import * as colors from './palettes'
import { PLAYER_HEIGHT, type Recipe } from './recipe'
import type { Uniforms } from './studio/easel'

/** The recipe of a person, with hair, a weapon and other gear if `look` names them. */
const villager = (name: string, id: number, size: number, look: FigureLook, paints: Uniforms): Recipe => {
  const defineOf = { hair: 'STYLE', weapon: 'WEAPON', wear: 'WEAR' } as const
  const parts = (['hair', 'weapon', 'wear'] as const).filter(part => look[defineOf[part]])
  const source = figureShader(['hero', ...parts], look)
  return model(name, id, size, Math.round(PLAYER_HEIGHT * size), source, standing(paints))
}

export const wayside: Recipe[] = [
  villager(
    'huntress',
    603105,
    1,
    { ...plainWoman, STYLE: HAIR.buns, WEAR: WORN.furAndQuiver, WEAPON: HELD.bow },
    {
      ...bodyColors('#ffdcc0', '#3f7a4c', '#f4e8cc', '#8a4a2a', '#d8a84a', '#a8542c', '#6a3f28', '#6a8a3a'),
      ...hairColors('#6a3a24', '#d09058', '#d8a84a', '#d8402c', '#ff7a4a'),
      ...costumeColors('#f6ead4', '#9a5a30', '#e8402c', '#c8a070'),
      ...weaponColors('#ffffff', '#ffffff', '#f0c060', '#8a4424', '#ffffff', '#fff6e0'),
    },
  ),
  villager(
    'wandering-monk',
    603106,
    1,
    { ...taoistMan, BALD: 1, WEAR: WORN.monkRobe, WEAPON: HELD.monkStaff },
    {
      ...bodyColors('#eec09a', '#e89a34', '#fff0cc', '#b8602a', '#e0a83c', '#a83a24', '#6a5a48', '#5a3a24'),
      ...costumeColors('#f8f6f0', '#a82c24', '#f2c45a', '#5a2a1c'),
      ...weaponColors('#ffffff', '#ffffff', '#f4c052', '#7a4a2c', '#ffe08a', '#d8402c'),
    },
  ),
  villager(
    'desert-trader',
    603107,
    1,
    { ...mageWoman, STYLE: HAIR.bunsWithHat, HATLESS: 1, WEAR: WORN.headscarf },
    {
      ...bodyColors('#e8b088', '#1f8a94', '#ffe9c0', '#e08a2c', '#ffd060', '#c8304a', '#7a4a2c', '#2fae9a'),
      ...hairColors('#2a1c24', '#7a5a5c', '#ffd060', '#c8304a', '#5ff0d8'),
      ...costumeColors('#c8304a', '#ffd9a8', '#ffd24a'),
    },
  ),
  villager(
    'old-fisherman',
    603108,
    1,
    { ...plainMan, STYLE: HAIR.topknotWithHat, BEARD: '.15', WEAR: WORN.strawCape, WEAPON: HELD.fishingRod },
    {
      ...bodyColors('#e8b48c', '#3f6a94', '#e8eef0', '#2a4668', '#c8a060', '#c8a060', '#8a6a48', '#3a4a5a'),
      ...hairColors('#f0f2f4', '#ffffff', '#c8a060', '#a83a2c', '#a83a2c'),
      ...costumeColors('#c89a4c', '#8a4a2c', '#ffffff'),
      ...weaponColors('#ff8a4a', '#ffd0a0', '#a83a2c', '#7a5a2c', '#ffffff', '#f4f4f4'),
    },
  ),
  villager(
    'one-eyed-veteran',
    603109,
    1.04,
    {
      ...warriorMan,
      STYLE: HAIR.topknot,
      BEARD: '.03',
      WEAR: WORN.eyePatch,
      WEAPON: HELD.sabre,
      BULK: '.010',
    },
    {
      ...bodyColors('#d89a70', '#6a3428', '#6c7078', '#a88a5a', '#b0905a', '#b8302a', '#4a3830', '#4a3a30'),
      ...hairColors('#8c9098', '#d8dce0', '#b0905a', '#b8302a', '#b8302a'),
      ...costumeColors('#1c1820', '#b8302a', '#e8913a'),
      ...armedWith(colors.weapon.sabre),
    },
  ),
  villager(
    'child',
    603110,
    0.78,
    { ...plainMan, STYLE: HAIR.topknotWithHat, HATLESS: 1, WEAR: WORN.childBuns, WEAPON: HELD.pinwheel },
    {
      ...bodyColors('#ffe0c8', '#e8382c', '#fff4d8', '#ffc83a', '#ffd45a', '#3fa8a0', '#3a4a7c', '#5a3a24'),
      ...hairColors('#241c2c', '#7a6a8c', '#ffd45a', '#ffc83a', '#ff4a3a'),
      ...costumeColors('#241c2c', '#ffc83a', '#e8282c'),
      ...weaponColors('#ffd23a', '#2f9ce0', '#ffffff', '#a8703c', '#e8382c', '#ffffff'),
    },
  ),
  villager(
    'master-smith',
    603111,
    1,
    { ...plainMan, STYLE: HAIR.topknot, BEARD: '.13', WEAPON: HELD.hammer },
    {
      ...bodyColors('#d89a70', '#5a2f86', '#f4e0b0', '#f0b840', '#f0b840', '#c8442c', '#3a2448', '#5a3a24'),
      ...hairColors('#f2f0ec', '#ffffff', '#f0b840', '#c8442c', '#ff8a3c'),
      ...weaponColors('#f08a2c', '#fff0b0', '#ffd060', '#6a3f28', '#ff8a3c', '#c8442c'),
    },
  ),
  // smiths of divine gear, like the master smith in the town: one on each of the first seven hunting grounds
  villager(
    'smith-of-the-wind',
    603135,
    1,
    { ...taoistMan, STYLE: HAIR.topknot, BEARD: '.30', WEAPON: HELD.hammer },
    {
      ...bodyColors('#e0a880', '#4f9c8c', '#f4f0d8', '#e8c060', '#e8c060', '#c8642c', '#2c4440', '#4a5a3a'),
      ...hairColors('#e8eef0', '#ffffff', '#e8c060', '#4f9c8c', '#8fffe0'),
      ...weaponColors('#8fd8c8', '#f4ffff', '#e8c060', '#6a4a30', '#8fffe0', '#c8642c'),
    },
  ),
  villager(
    'smith-of-the-wood',
    603136,
    1,
    { ...plainWoman, STYLE: HAIR.buns, WEAR: WORN.furAndQuiver, WEAPON: HELD.hammer },
    {
      ...bodyColors('#f4c8a4', '#4a8a34', '#f4e8c0', '#8a5a2c', '#d8b050', '#8a5a2c', '#5a3c24', '#4a7a2c'),
      ...hairColors('#7a4a24', '#d8a060', '#d8b050', '#e8703c', '#ffb04a'),
      ...costumeColors('#a8c870', '#8a5a2c', '#e8703c', '#c8a070'),
      ...weaponColors('#a8703c', '#e0b070', '#6a9a3c', '#6a4424', '#b0ff5a', '#4a8a34'),
    },
  ),
  villager(
    'smith-of-thunder',
    603137,
    1,
    { ...taoistMan, BALD: 1, WEAR: WORN.monkRobe, WEAPON: HELD.hammer, BULK: '.014' },
    {
      ...bodyColors('#d88a5c', '#c8381c', '#ffe0a0', '#ffb02c', '#ffc04a', '#4a2434', '#3a2428', '#6a2c14'),
      ...costumeColors('#e8642c', '#4a2434', '#ffb02c', '#ffd24a'),
      ...weaponColors('#ffb83c', '#fff4b0', '#8a94a8', '#4a2c24', '#fff27a', '#c8381c'),
    },
  ),
  villager(
    'smith-of-the-tombs',
    603138,
    1,
    {
      ...mageMan,
      STYLE: HAIR.topknotWithHat,
      HATLESS: 1,
      GAZE: 1,
      WEAR: WORN.headscarf,
      WEAPON: HELD.hammer,
    },
    {
      ...bodyColors('#c8c4b4', '#5a5a64', '#8a8c80', '#b8a878', '#b8a878', '#3a4a44', '#2c2c34', '#7cffc0'),
      ...hairColors('#a8a8a8', '#e0e0e0', '#b8a878', '#5a5a64', '#7cffc0'),
      ...costumeColors('#4a4c58', '#8a8878', '#7cffc0'),
      ...weaponColors('#6a8a7c', '#c8f0dc', '#b8a878', '#3a3430', '#7cffc0', '#5a5a64'),
    },
  ),
  villager(
    'smith-of-the-sands',
    603139,
    1,
    { ...plainMan, WEAR: WORN.turban, WEAPON: HELD.hammer, BULK: '.010' },
    {
      ...bodyColors('#a86a40', '#f0e0b4', '#c8542c', '#2f8a9c', '#ffcf5a', '#c8542c', '#7a4a28', '#3a2414'),
      ...costumeColors('#3f9cb0', '#f0e0b4', '#ffcf5a'),
      ...weaponColors('#ffcf5a', '#fff8d0', '#c8542c', '#7a4a28', '#5ff0e0', '#2f8a9c'),
    },
  ),
  villager(
    'smith-of-cold-iron',
    603140,
    1.04,
    {
      ...warriorMan,
      STYLE: HAIR.topknot,
      BEARD: '.16',
      WEAR: WORN.furAndQuiver,
      WEAPON: HELD.hammer,
      BULK: '.014',
    },
    {
      ...bodyColors('#e8b8a0', '#34508c', '#5a6c90', '#c8d8ec', '#c8d8ec', '#7c94c0', '#2a3454', '#3a6a9c'),
      ...hairColors('#f4f8fc', '#ffffff', '#c8d8ec', '#34508c', '#8fe0ff'),
      ...costumeColors('#f8fafc', '#6a7ca0', '#8fe0ff', '#8a94a8'),
      ...weaponColors('#8fb8e0', '#f4fcff', '#c8d8ec', '#3a4468', '#8fe0ff', '#34508c'),
    },
  ),
  villager(
    'smith-of-the-sea',
    603141,
    1,
    { ...plainMan, STYLE: HAIR.topknotWithHat, BEARD: '.22', WEAR: WORN.strawCape, WEAPON: HELD.hammer },
    {
      ...bodyColors('#d8a07c', '#1f7a8c', '#e8f4f0', '#f0c060', '#f0c060', '#e8704a', '#4a5a5c', '#2a6a7c'),
      ...hairColors('#cfe8ec', '#ffffff', '#f0c060', '#e8704a', '#ff9a7a'),
      ...costumeColors('#7cb8a0', '#e8704a', '#ffffff'),
      ...weaponColors('#5fc8d0', '#f0ffff', '#f0c060', '#5a4a38', '#ff9a7a', '#1f7a8c'),
    },
  ),
  villager(
    'scholar',
    603112,
    1,
    { ...taoistMan, STYLE: HAIR.topknot, WEAPON: HELD.parasol },
    {
      ...bodyColors('#ffe0c8', '#cfe4f4', '#ffffff', '#3a6a9c', '#b8c8d8', '#3a6a9c', '#2c3a54', '#3a5a8a'),
      ...hairColors('#1c2030', '#5a6a94', '#b8c8d8', '#3a6a9c', '#8fd0ff'),
      ...weaponColors('#3f8fb0', '#f4fbff', '#d8c08a', '#8a6a48', '#ffffff', '#3a6a9c'),
    },
  ),
  villager(
    'ferryman-of-souls',
    603113,
    1,
    { ...taoistMan, STYLE: HAIR.topknotWithHat, GAZE: 1, WEAPON: HELD.cane },
    {
      ...bodyColors('#b8c8d0', '#2c3446', '#5a6a7c', '#5fe0c8', '#7a8a98', '#4a5a70', '#181c28', '#5fffe0'),
      ...hairColors('#d8e0e8', '#ffffff', '#7a8a98', '#1c2434', '#5fffe0'),
      ...weaponColors('#ffffff', '#ffffff', '#7a8a98', '#3a3440', '#5fffe0', '#ffffff'),
    },
  ),
  villager(
    'old-eunuch',
    603114,
    1,
    { ...taoistMan, STYLE: HAIR.topknotWithHat, JUDGE: 1 },
    {
      ...bodyColors('#f4dcc8', '#3a4a8c', '#f0e8d8', '#c8a050', '#d8b060', '#8a2c3a', '#1c2038', '#5a4a5a'),
      ...hairColors('#e8e8ee', '#ffffff', '#d8b060', '#8a2c3a', '#5fd0b0'),
    },
  ),
  villager(
    'camel-driver',
    603115,
    1,
    { ...mageMan, STYLE: HAIR.topknotWithHat, HATLESS: 1, WEAR: WORN.headscarf, BEARD: '.06' },
    {
      ...bodyColors('#c88a5c', '#e8d8b0', '#a85a2c', '#2f7a8c', '#e0b050', '#b84a2c', '#6a4630', '#3a2a1c'),
      ...hairColors('#1c1418', '#5a4440', '#e0b050', '#b84a2c', '#5ff0d8'),
      ...costumeColors('#e8e0cc', '#b84a2c', '#ffd24a'),
    },
  ),
  villager(
    'miner',
    603116,
    1,
    { ...plainMan, STYLE: HAIR.topknotWithHat, WEAPON: HELD.hammer },
    {
      ...bodyColors('#c88860', '#4a6a7c', '#c8b898', '#2c3a48', '#a8a8a8', '#c87a2c', '#3a3230', '#3a2a20'),
      ...hairColors('#241c1c', '#6a5a58', '#a8a8a8', '#c87a2c', '#c87a2c'),
      ...weaponColors('#8a94a0', '#dfe6ee', '#6a7078', '#8a5c34', '#ffffff', '#c87a2c'),
    },
  ),
  villager(
    'boat-woman',
    603117,
    1,
    { ...plainWoman, STYLE: HAIR.bunsWithHat },
    {
      ...bodyColors('#f0c4a0', '#2f9cb0', '#f4f8f0', '#1c4a6a', '#d8b070', '#f08a5a', '#6a4a38', '#2a6a7c'),
      ...hairColors('#2a2028', '#7a6a78', '#d8b070', '#f08a5a', '#ff9a7a'),
    },
  ),
  villager(
    'army-doctor',
    603118,
    1,
    { ...taoistWoman, STYLE: HAIR.buns },
    {
      ...bodyColors('#ffe0cc', '#f4f4ee', '#c83a38', '#8a2028', '#d8b060', '#c83a38', '#4a3438', '#7a3a34'),
      ...hairColors('#3a2424', '#a87068', '#d8b060', '#c83a38', '#ffe0d8'),
    },
  ),
  villager(
    'palace-maid',
    603119,
    1,
    { ...mageWoman, STYLE: HAIR.buns },
    {
      ...bodyColors('#ffe4d4', '#8fd0a8', '#fff4f6', '#e87a9c', '#ffd87a', '#f4a0b8', '#8a4a5c', '#4a8a6a'),
      ...hairColors('#1c1620', '#6a5a78', '#ffd87a', '#f4a0b8', '#ff7aa8'),
    },
  ),
  villager(
    'tomb-robber',
    603127,
    0.94,
    { ...plainMan, STYLE: HAIR.topknotWithHat, BEARD: '.01', WEAPON: HELD.hammer },
    {
      ...bodyColors('#d8a880', '#5a5060', '#a89878', '#2c2834', '#b89a5a', '#8a6a3a', '#2a2428', '#6a5a2c'),
      ...hairColors('#4a3a34', '#9a8a78', '#b89a5a', '#8a6a3a', '#e0c060'),
      ...weaponColors('#6a7480', '#c8d0d8', '#5a6068', '#6a4a30', '#ffffff', '#8a6a3a'),
    },
  ),
  villager(
    'drunkard',
    603128,
    1,
    { ...taoistMan, STYLE: HAIR.topknot, BEARD: '.07' },
    {
      ...bodyColors('#f09a7c', '#8a9a5c', '#f0e0b8', '#5a4a2c', '#c8943a', '#c8502c', '#5a4430', '#5a3a2c'),
      ...hairColors('#5a4a48', '#a89890', '#c8943a', '#c8502c', '#ff9a4a'),
    },
  ),
  villager(
    'coffin-bearer',
    603129,
    1.06,
    { ...warriorMan, STYLE: HAIR.topknotWithHat, BULK: '.012' },
    {
      ...bodyColors('#c8a890', '#e8e4d8', '#f8f6ee', '#8a8478', '#a8a8a8', '#f4f0e4', '#4a4640', '#4a4a4a'),
      ...hairColors('#1c1a1e', '#5a5860', '#a8a8a8', '#e8e4d8', '#e8e4d8'),
    },
  ),
  villager(
    'witch-doctor',
    603130,
    0.96,
    { ...mageMan, STYLE: HAIR.topknot, BEARD: '.20', WEAPON: HELD.cane },
    {
      ...bodyColors('#a8784c', '#5a2c6a', '#7aa03c', '#d8a03a', '#d8b050', '#3f8a5c', '#3a2430', '#3a8a2c'),
      ...hairColors('#b8c0a8', '#f0f4e0', '#d8b050', '#7aa03c', '#b0ff5a'),
      ...weaponColors('#ffffff', '#ffffff', '#d8b050', '#5a4430', '#b0ff5a', '#7aa03c'),
    },
  ),
  villager(
    'locksmith',
    603134,
    1,
    { ...warriorMan, STYLE: HAIR.topknot, BEARD: '.04', WEAPON: HELD.ballAndChain },
    {
      ...bodyColors('#c89070', '#4a5468', '#8a94a4', '#c8a04a', '#d8b45a', '#8a3a2c', '#2c2c34', '#5a6a7a'),
      ...hairColors('#3a3438', '#8a8088', '#d8b45a', '#8a3a2c', '#ffb04a'),
      ...weaponColors('#a8b2c0', '#e8eef4', '#d8b45a', '#6a7484', '#ffb04a', '#8a3a2c'),
    },
  ),
]

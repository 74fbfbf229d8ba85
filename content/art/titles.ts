// The pictures of titles, which float above the heads of players.
import { ActionType } from '../../src/world/figures/CritterConst'
import { pictureOf, type TitleArt } from '../character/titles'
import { allTitles } from './allTitles'
import { rgb } from './palettes'
import type { Recipe } from './recipe'
import { shader } from './studio/Studio'

/** Pixels for each unit of the picture. */
const UNIT = 100

/** The recipe of a title's picture. */
const recipeOf = ({ id, name, rank, colors }: TitleArt): Recipe => {
  const [uDeep = [], uTint = [], uHot = []] = colors.map(rgb)
  return {
    name: `title-${id}`,
    id: String(pictureOf(id)),
    layer: 'effect',
    height: 0,
    canvas: {
      shader: shader(['shapes', 'title'], { RANK: rank }),
      width: 170,
      height: 78,
      feet: [85, 40],
      scale: UNIT,
      fine: 1,
      ink: 0,
      words: name,
    },
    moves: {
      [ActionType.Stand]: {
        // only the highest rank has flames, which get more frames
        frames: rank === 3 ? 16 : 10,
        loop: true,
        at: t => ({ uDeep, uTint, uHot, uT: t, uTextSize: [1.12, 0.28] }),
      },
    },
    turns: false,
    frameTime: 110,
    quality: 0.7,
  }
}

export const titles: Recipe[] = allTitles.map(recipeOf)

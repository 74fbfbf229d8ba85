// Rows of star icons. Stars are counted from 0, so at star 0 one icon is lit already.

/** Frames of the icons. There are two unlit ones, which look the same. */
const UNLIT = 'com_start0'
const GOLD = 'com_start1'
const UNLIT_OF_MANY = 'com_start2'
const RED = 'com_start3'
const PURPLE = 'com_start4'

/** The frames of five icons for the stars 0 to 9: they turn gold one by one, and purple from star 5 on. */
export const fiveStars = (star: number): string[] =>
  Array.from({ length: 5 }, (_, i) => {
    if (star >= 5) return i <= star - 5 ? PURPLE : GOLD
    return i <= star ? GOLD : UNLIT
  })

/** The frames of an icon for each star from 0 to `top`: they turn red one by one, and all purple at star 10. */
export const allStars = (star: number, top: number): string[] =>
  Array.from({ length: top + 1 }, (_, i) => {
    if (star >= 10) return PURPLE
    return i <= star ? RED : UNLIT_OF_MANY
  })

/** The frames of five icons for up to ten stars: they turn gold first, and purple from the fifth star on. */
export const fiveStars = (star: number): string[] =>
  Array.from({ length: 5 }, (_, i) => {
    if (star >= 5) return i <= star - 5 ? 'com_start4' : 'com_start1'
    return i <= star ? 'com_start1' : 'com_start0'
  })

/** The frames of icons for each possible star. */
export const allStars = (star: number, top: number): string[] =>
  Array.from({ length: top + 1 }, (_, i) => {
    if (star >= 10) return 'com_start4'
    return i <= star ? 'com_start3' : 'com_start2'
  })

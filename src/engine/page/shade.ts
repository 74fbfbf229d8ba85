/** Lighter variants of pure red, blue and violet, which are hard to read on dark panels and over a fight. */
const READABLE: Readonly<Record<string, string>> = {
  '#ff0000': '#ff6a55',
  '#ff0202': '#ff6a55',
  '#b70000': '#e5533f',
  '#a225ff': '#bd7cf5',
  '#0b93ff': '#4fb2ff',
}

/** The colour in which a text is shown instead of the given one. */
export const readableColor = (color: string): string => READABLE[color.toLowerCase()] ?? color

/** Pure red, blue and violet can't be read on dark panels, nor over a fight: these shades of them can. */
const shades: Readonly<Record<string, string>> = {
  '#ff0000': '#ff6a55',
  '#ff0202': '#ff6a55',
  '#b70000': '#e5533f',
  '#a225ff': '#bd7cf5',
  '#0b93ff': '#4fb2ff',
}

/** The colour in which a text that was given this one is written. */
export const shadeOf = (color: string): string => shades[color.toLowerCase()] ?? color

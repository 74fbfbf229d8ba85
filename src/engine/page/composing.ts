/** The key only picks or ends a word of the input method. Safari says so by an old number alone. */
export const isComposing = (e: KeyboardEvent): boolean => e.isComposing || e.keyCode === 229

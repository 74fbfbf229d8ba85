/**
 * Whether a key press only selects or ends a word of an input method. Safari reports this only by the old key code 229.
 */
export const isComposing = (e: KeyboardEvent): boolean => e.isComposing || e.keyCode === 229

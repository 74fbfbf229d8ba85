/** The drawing context of a new canvas. */
export function createContext(width: number, height: number): CanvasRenderingContext2D {
  const context = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')
  if (!context) throw new Error('The browser offers no canvas')
  context.imageSmoothingQuality = 'high'
  return context
}

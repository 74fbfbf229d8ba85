/** Creates an empty picture, and the pen that draws on it. */
export function createCanvas(
  width: number,
  height: number,
): [image: HTMLCanvasElement, pen: CanvasRenderingContext2D] {
  const image = document.createElement('canvas')
  image.width = width
  image.height = height
  const pen = image.getContext('2d')
  if (!pen) throw new Error('no canvas to draw on')
  return [image, pen]
}

// Colour grading: gives a finished picture the light of a time of day.
type Ink = CanvasRenderingContext2D
type Stop = [at: number, color: string]

/** Lays a gradient over the whole picture. */
function wash(ink: Ink, mode: GlobalCompositeOperation, gradient: CanvasGradient, stops: Stop[]): void {
  for (const [at, color] of stops) gradient.addColorStop(at, color)
  ink.globalCompositeOperation = mode
  ink.fillStyle = gradient
  ink.fillRect(0, 0, ink.canvas.width, ink.canvas.height)
  ink.globalCompositeOperation = 'source-over'
}

/** Dawn: warm light from the upper left, blue shadows at the lower right. */
export function dawn(ink: Ink): void {
  const { width: w, height: h } = ink.canvas
  const copy = Object.assign(document.createElement('canvas'), { width: w, height: h })
  copy.getContext('2d')?.drawImage(ink.canvas, 0, 0)
  const slope = () => ink.createLinearGradient(w * 0.1, 0, w * 0.9, h)
  wash(ink, 'multiply', slope(), [
    [0, '#ffeccb'],
    [0.35, '#ffdcc2'],
    [0.6, '#d3c4cf'],
    [1, '#5c96ab'],
  ])
  wash(ink, 'soft-light', ink.createRadialGradient(w * 0.2, 0, 0, w * 0.2, 0, w * 0.8), [
    [0, '#fff0c4'],
    [0.5, '#ffd49a55'],
    [1, '#0a2a3a88'],
  ])
  // bright parts glow
  ink.globalCompositeOperation = 'screen'
  ink.globalAlpha = 0.16
  ink.filter = `blur(${w / 90}px) saturate(1.5) brightness(0.9)`
  ink.drawImage(copy, 0, 0)
  ink.filter = 'none'
  ink.globalAlpha = 1
  wash(ink, 'screen', ink.createRadialGradient(w * 0.12, -h * 0.1, 0, w * 0.12, -h * 0.1, w * 0.55), [
    [0, '#ffdf9c77'],
    [0.5, '#ffb87a22'],
    [1, '#0000'],
  ])
  wash(
    ink,
    'multiply',
    ink.createRadialGradient(w * 0.45, h * 0.45, h * 0.45, w * 0.45, h * 0.45, w * 0.72),
    [
      [0, '#fff'],
      [1, '#6c8f9c'],
    ],
  )
}

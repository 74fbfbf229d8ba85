// The game's name on the login screen.
type Ink = CanvasRenderingContext2D

/** Writes the name in golden brush letters, with a red seal at its right and a slogan below. */
export function title(ink: Ink): void {
  const { width: w, height: h } = ink.canvas
  const fontSize = h * 0.66
  ink.textBaseline = 'middle'
  ink.textAlign = 'center'
  ink.lineJoin = 'round'
  const letters = [
    { text: '玉', x: w * 0.275, y: h * 0.37, size: fontSize },
    { text: '境', x: w * 0.625, y: h * 0.4, size: fontSize * 1.04 },
  ]
  const forEachLetter = (draw: (text: string, x: number, y: number) => void) => {
    for (const { text, x, y, size } of letters) {
      ink.font = `${size}px Brush`
      draw(text, x, y)
    }
  }

  // a dark haze, so that the name stands out from any picture
  ink.save()
  ink.shadowColor = '#05191c'
  ink.strokeStyle = '#0a2b2e'
  ink.lineWidth = h * 0.045
  for (const blur of [0.13, 0.06]) {
    ink.shadowBlur = h * blur
    forEachLetter((text, x, y) => ink.strokeText(text, x, y))
  }
  ink.restore()
  ink.strokeStyle = '#5a2a0c'
  ink.lineWidth = h * 0.02
  forEachLetter((text, x, y) => ink.strokeText(text, x, y + h * 0.012))

  const gold = ink.createLinearGradient(0, h * 0.06, 0, h * 0.74)
  for (const [at, color] of [
    [0, '#fffbe6'],
    [0.3, '#ffe9a6'],
    [0.52, '#f0bd57'],
    [0.56, '#c57f24'],
    [0.78, '#f3c766'],
    [1, '#fff0bd'],
  ] as const)
    gold.addColorStop(at, color)
  ink.fillStyle = gold
  forEachLetter((text, x, y) => ink.fillText(text, x, y))

  // a bright line along the upper left edges of the letters
  const edge = Object.assign(document.createElement('canvas'), { width: w, height: h })
  const inner = edge.getContext('2d') as Ink
  Object.assign(inner, { textBaseline: 'middle', textAlign: 'center', fillStyle: '#fffdf0' })
  for (const { text, x, y, size } of letters) {
    inner.font = `${size}px Brush`
    inner.globalCompositeOperation = 'source-over'
    inner.fillText(text, x, y)
  }
  inner.globalCompositeOperation = 'destination-out'
  for (const { text, x, y, size } of letters) {
    inner.font = `${size}px Brush`
    inner.fillText(text, x + h * 0.007, y + h * 0.01)
  }
  ink.drawImage(edge, 0, 0)

  seal(ink, w * 0.89, h * 0.6, h * 0.15)

  ink.font = `${h * 0.115}px Brush`
  ink.letterSpacing = `${h * 0.05}px`
  ink.shadowColor = '#04181b'
  ink.shadowBlur = h * 0.04
  ink.fillStyle = '#fff3d2'
  const line = '踏云而来 共赴长生'
  // three times, since each adds to the shadow
  for (let i = 0; i < 3; i++) ink.fillText(line, w * 0.465, h * 0.885)
  ink.shadowBlur = 0
  ink.letterSpacing = '0px'
}

/** A red seal with two characters, around the point (x, y). */
function seal(ink: Ink, x: number, y: number, size: number): void {
  const tall = size * 1.75
  const red = ink.createLinearGradient(x, y - tall / 2, x, y + tall / 2)
  red.addColorStop(0, '#d8452f')
  red.addColorStop(1, '#8e1a14')
  ink.save()
  ink.shadowColor = '#0008'
  ink.shadowBlur = size * 0.2
  ink.fillStyle = red
  ink.beginPath()
  ink.roundRect(x - size / 2, y - tall / 2, size, tall, size * 0.16)
  ink.fill()
  ink.restore()
  ink.strokeStyle = '#ffd9a8'
  ink.lineWidth = size * 0.04
  ink.beginPath()
  ink.roundRect(x - size * 0.42, y - tall / 2 + size * 0.08, size * 0.84, tall - size * 0.16, size * 0.1)
  ink.stroke()
  ink.fillStyle = '#ffeccb'
  ink.font = `${size * 0.74}px Brush`
  ink.fillText('云', x, y - tall * 0.215)
  ink.fillText('上', x, y + tall * 0.215)
}

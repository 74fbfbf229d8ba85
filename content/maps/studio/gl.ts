/** Small helpers over WebGL 2, for pictures that are drawn once and kept. */
export type GL = WebGL2RenderingContext

export function program(gl: GL, vertex: string, fragment: string): WebGLProgram {
  const made = gl.createProgram()
  for (const [type, source] of [
    [gl.VERTEX_SHADER, vertex],
    [gl.FRAGMENT_SHADER, fragment],
  ] as const) {
    const shader = gl.createShader(type)
    if (!shader) throw new Error('The drawing context was lost')
    gl.shaderSource(shader, source)
    gl.compileShader(shader)
    if (!gl.getShaderParameter(shader, gl.COMPILE_STATUS)) {
      const lines = source.split('\n').map((line, i) => `${i + 1} ${line}`)
      const log = gl.getShaderInfoLog(shader) ?? ''
      const at = Number(/\d+:(\d+)/.exec(log)?.[1] ?? 1)
      throw new Error(`${log}\n${lines.slice(Math.max(0, at - 3), at + 2).join('\n')}`)
    }
    gl.attachShader(made, shader)
  }
  gl.linkProgram(made)
  if (!gl.getProgramParameter(made, gl.LINK_STATUS)) throw new Error(gl.getProgramInfoLog(made) ?? '')
  return made
}

type Value = number | readonly number[] | Float32Array

/** Sets uniforms by name; whole numbers in `ints` are samplers and switches. */
export function set(
  gl: GL,
  p: WebGLProgram,
  floats: Record<string, Value>,
  ints: Record<string, number> = {},
): void {
  for (const [name, value] of Object.entries(ints)) gl.uniform1i(gl.getUniformLocation(p, name), value)
  for (const [name, value] of Object.entries(floats)) {
    const at = gl.getUniformLocation(p, name)
    if (typeof value === 'number') gl.uniform1f(at, value)
    else if (value.length === 2) gl.uniform2fv(at, value)
    else if (value.length === 3) gl.uniform3fv(at, value)
    else gl.uniform4fv(at, value)
  }
}

export function texture(
  gl: GL,
  format: number,
  width: number,
  height: number,
  filter: number = gl.NEAREST,
): WebGLTexture {
  const made = gl.createTexture()
  gl.bindTexture(gl.TEXTURE_2D, made)
  gl.texStorage2D(gl.TEXTURE_2D, 1, format, width, height)
  for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T])
    gl.texParameteri(gl.TEXTURE_2D, side, gl.CLAMP_TO_EDGE)
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, filter)
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MAG_FILTER, filter)
  return made
}

export function bind(gl: GL, unit: number, what: WebGLTexture | null, target: number = gl.TEXTURE_2D): void {
  gl.activeTexture(gl.TEXTURE0 + unit)
  gl.bindTexture(target, what)
}

/** What things are drawn into: colour, normal and height. */
export interface Target {
  frame: WebGLFramebuffer
  color: WebGLTexture
  normal: WebGLTexture
  depth: WebGLTexture
  width: number
  height: number
}

export function target(gl: GL, width: number, height: number): Target {
  const frame = gl.createFramebuffer()
  const color = texture(gl, gl.RGBA8, width, height)
  const normal = texture(gl, gl.RGBA8, width, height)
  const depth = texture(gl, gl.DEPTH_COMPONENT24, width, height)
  gl.bindFramebuffer(gl.FRAMEBUFFER, frame)
  gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, color, 0)
  gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT1, gl.TEXTURE_2D, normal, 0)
  gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.DEPTH_ATTACHMENT, gl.TEXTURE_2D, depth, 0)
  gl.drawBuffers([gl.COLOR_ATTACHMENT0, gl.COLOR_ATTACHMENT1])
  return { frame, color, normal, depth, width, height }
}

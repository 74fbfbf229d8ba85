// Helpers for WebGL 2.
export type GL = WebGL2RenderingContext

/** Compiles a program; an error names the faulty lines. */
export function compileProgram(gl: GL, vertex: string, fragment: string): WebGLProgram {
  const program = gl.createProgram()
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
      const lineNumber = Number(/\d+:(\d+)/.exec(log)?.[1] ?? 1)
      throw new Error(`${log}\n${lines.slice(Math.max(0, lineNumber - 3), lineNumber + 2).join('\n')}`)
    }
    gl.attachShader(program, shader)
  }
  gl.linkProgram(program)
  if (!gl.getProgramParameter(program, gl.LINK_STATUS)) throw new Error(gl.getProgramInfoLog(program) ?? '')
  return program
}

type Value = number | readonly number[] | Float32Array

/** Sets uniforms by name: floats and vectors, then integers such as samplers and switches. */
export function setUniforms(
  gl: GL,
  program: WebGLProgram,
  floats: Record<string, Value>,
  ints: Record<string, number> = {},
): void {
  // The program must already be in use, since uniform calls act on the current one. A name that
  // the shaders lack or don't use has the location null, which WebGL ignores silently.
  for (const [name, value] of Object.entries(ints)) gl.uniform1i(gl.getUniformLocation(program, name), value)
  for (const [name, value] of Object.entries(floats)) {
    const location = gl.getUniformLocation(program, name)
    if (typeof value === 'number') gl.uniform1f(location, value)
    else if (value.length === 2) gl.uniform2fv(location, value)
    else if (value.length === 3) gl.uniform3fv(location, value)
    else gl.uniform4fv(location, value)
  }
}

/**
 * Leaves the new texture bound to whichever unit is active, replacing the 2D texture there.
 */
export function createTexture(
  gl: GL,
  format: number,
  width: number,
  height: number,
  filter: number = gl.NEAREST,
): WebGLTexture {
  const texture = gl.createTexture()
  gl.bindTexture(gl.TEXTURE_2D, texture)
  // The storage has a single level and a fixed size, so `filter` must be one without mipmaps, and
  // another size needs a new texture.
  gl.texStorage2D(gl.TEXTURE_2D, 1, format, width, height)
  for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T])
    gl.texParameteri(gl.TEXTURE_2D, side, gl.CLAMP_TO_EDGE)
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, filter)
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MAG_FILTER, filter)
  return texture
}

/**
 * The unit stays active afterwards, so a later createTexture binds there.
 */
export function bindTexture(
  gl: GL,
  unit: number,
  texture: WebGLTexture | null,
  target: number = gl.TEXTURE_2D,
): void {
  gl.activeTexture(gl.TEXTURE0 + unit)
  gl.bindTexture(target, texture)
}

/** The buffers that a scene is drawn into before it is lit. */
export interface Target {
  frame: WebGLFramebuffer
  color: WebGLTexture
  normal: WebGLTexture
  depth: WebGLTexture
  width: number
  height: number
}

export function createTarget(gl: GL, width: number, height: number): Target {
  const frame = gl.createFramebuffer()
  const color = createTexture(gl, gl.RGBA8, width, height)
  const normal = createTexture(gl, gl.RGBA8, width, height)
  // Keeps the default NEAREST, as depth textures can't be sampled with linear filtering unless
  // they compare.
  const depth = createTexture(gl, gl.DEPTH_COMPONENT24, width, height)
  // The frame stays bound on return, so later drawing goes into it until another is bound.
  gl.bindFramebuffer(gl.FRAMEBUFFER, frame)
  gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, color, 0)
  gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT1, gl.TEXTURE_2D, normal, 0)
  gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.DEPTH_ATTACHMENT, gl.TEXTURE_2D, depth, 0)
  // By default only the first attachment is drawn to. This list belongs to the frame, so setting
  // it once is enough: shader output 0 goes to `color`, output 1 to `normal`.
  gl.drawBuffers([gl.COLOR_ATTACHMENT0, gl.COLOR_ATTACHMENT1])
  return { frame, color, normal, depth, width, height }
}

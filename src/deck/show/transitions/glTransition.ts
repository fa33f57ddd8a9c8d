import { clamp, ownEntry } from '../../model/fields';
import { captureLayerImage } from './captureLayer';
import { glTransitionSource, VERTEX_SOURCE } from './shaders';
import { directionOf, type GlTransitionSpec, type TransitionHandle } from './transitionPlan';

const WIDEST_PIXELS = 1600;
const CORNERS: Record<string, [number, number]> = { lu: [0, 0], ru: [1, 0], ld: [0, 1], rd: [1, 1] };

export function glTransitionUniforms({ dir, invX, shape }: GlTransitionSpec) {
  const [{ x, y }, [pointX, pointY]] = [directionOf(dir), ownEntry(CORNERS, shape) ?? [0.5, 0.5]];
  return {
    uDir: [invX ? -x : x, y],
    uPoint: [invX ? 1 - pointX : pointX, pointY],
    uShape: Number(shape === 'hexagon' || shape === 'in'),
  };
}

function buildTransitionProgram(gl: WebGLRenderingContext, { kind }: GlTransitionSpec): WebGLProgram {
  const program = gl.createProgram();
  for (const [type, source] of [
    [gl.VERTEX_SHADER, VERTEX_SOURCE],
    [gl.FRAGMENT_SHADER, glTransitionSource(kind)],
  ] as const) {
    const shader = gl.createShader(type)!;
    gl.shaderSource(shader, source);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  if (!gl.getProgramParameter(program, gl.LINK_STATUS)) throw new Error(`${kind}: ${gl.getProgramInfoLog(program)}`);
  // biome-ignore lint/correctness/useHookAtTopLevel: WebGL's, not React's
  gl.useProgram(program);
  return program;
}

function createSlideTexture(gl: WebGLRenderingContext, unit: number, picture: HTMLCanvasElement): void {
  gl.activeTexture(gl.TEXTURE0 + unit);
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, picture);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
  for (const axis of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T]) gl.texParameteri(gl.TEXTURE_2D, axis, gl.CLAMP_TO_EDGE);
}

/** Gives the function that draws one moment. */
function prepareDrawing(
  gl: WebGLRenderingContext,
  spec: GlTransitionSpec,
  pictures: HTMLCanvasElement[],
): (progress: number) => void {
  const program = buildTransitionProgram(gl, spec);
  const uniform = (name: string) => gl.getUniformLocation(program, name);
  for (const [unit, name] of ['uFrom', 'uTo'].entries()) {
    createSlideTexture(gl, unit, pictures[unit]!);
    gl.uniform1i(uniform(name), unit);
  }
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer());
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 1, -1, -1, 1, 1, 1]), gl.STATIC_DRAW);
  const position = gl.getAttribLocation(program, 'aPos');
  gl.enableVertexAttribArray(position);
  gl.vertexAttribPointer(position, 2, gl.FLOAT, false, 0, 0);
  const { uDir, uPoint, uShape } = glTransitionUniforms(spec);
  gl.uniform2f(uniform('uRes'), gl.canvas.width, gl.canvas.height);
  gl.uniform2fv(uniform('uDir'), uDir);
  gl.uniform2fv(uniform('uPoint'), uPoint);
  gl.uniform1f(uniform('uShape'), uShape);
  const uP = uniform('uP');
  return (progress) => {
    gl.uniform1f(uP, progress);
    gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4);
  };
}

/** Draws on a canvas over both slides. Rejects where that can't be done: no WebGL, or a slide too slow to capture. */
export async function runGlTransition(
  spec: GlTransitionSpec,
  layers: [outgoing: HTMLElement, incoming: HTMLElement],
  durMs: number,
): Promise<TransitionHandle> {
  const box = layers[1].parentElement!;
  const factor = Math.min(1, WIDEST_PIXELS / Math.max(box.clientWidth, 1));
  const [width, height] = [
    Math.max(2, Math.round(box.clientWidth * factor)),
    Math.max(2, Math.round(box.clientHeight * factor)),
  ];
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const gl = canvas.getContext('webgl', { antialias: false, alpha: false });
  if (!gl) throw new Error('No WebGL');
  let frame = 0;
  const finish = () => {
    cancelAnimationFrame(frame);
    canvas.remove();
    // A page may hold only a few contexts.
    gl.getExtension('WEBGL_lose_context')?.loseContext();
  };
  try {
    const draw = prepareDrawing(
      gl,
      spec,
      await Promise.all(layers.map((layer) => captureLayerImage(layer, width, height))),
    );
    draw(0);
    box.append(canvas);
    const start = performance.now();
    const finished = new Promise<void>((done) => {
      canvas.addEventListener('webglcontextlost', () => done());
      // A hidden window gets no frames, and the other window of the show waits for this end.
      setTimeout(done, durMs + 100);
      frame = requestAnimationFrame(function next(now) {
        draw(clamp((now - start) / durMs));
        if (now - start >= durMs) done();
        else frame = requestAnimationFrame(next);
      });
    });
    return { finished, finish };
  } catch (error) {
    finish();
    throw error;
  }
}

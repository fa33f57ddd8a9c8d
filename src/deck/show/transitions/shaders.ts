// The colour of each pixel in the drawn transitions. `u` runs from the slide's top left (0, 0) to (1, 1).
import type { GlKind } from './transitionPlan';

export const VERTEX_SOURCE = `attribute vec2 aPos; varying vec2 u;
void main() { u = vec2(aPos.x * .5 + .5, .5 - aPos.y * .5); gl_Position = vec4(aPos, 0., 1.); }`;

/** F and T are the outgoing and the incoming slide; N is noise; times A, lengths are slide heights. S also falls. */
const COMMON = `precision highp float;
varying vec2 u; uniform sampler2D uFrom, uTo; uniform float uP, uShape; uniform vec2 uRes, uDir, uPoint;
#define PI 3.14159265
#define A vec2(uRes.x / uRes.y, 1.)
#define SIGN (uDir.x > 0. ? -1. : 1.)
float unit(float x) { return clamp(x, 0., 1.); }
float S(float a, float b, float x) { float h = unit((x - a) / (b - a)); return h * h * (3. - 2. * h); }
vec3 F(vec2 q) { return texture2D(uFrom, clamp(q, 0., 1.)).rgb; }
vec3 T(vec2 q) { return texture2D(uTo, clamp(q, 0., 1.)).rgb; }
bool inside(vec2 q) { return q == clamp(q, 0., 1.); }
float N(vec2 c) { return fract(sin(dot(c, vec2(12.9898, 78.233))) * 43758.5453); }
vec2 turned(vec2 q, float t) { q *= A; return vec2(q.x * cos(t) + q.y * sin(t), q.y * cos(t) - q.x * sin(t)) / A; }
vec3 curl(vec2 start, vec2 along, float reach, float s) {
  float roll = .085, fold = mix(-roll, reach + roll * PI, s), x = dot(u * A - start, along);
  vec2 line = u * A - x * along;
  if (x > fold + roll) return F(u);
  if (x > fold) {
    float rise = unit((x - fold) / roll), back = PI - asin(rise);
    if (roll * back > reach - fold) return F((line + along * (fold + roll * asin(rise))) / A) * (.8 + .2 * rise);
    return mix(F((line + along * (fold + roll * back)) / A), vec3(.93), .35) * (.85 + .15 * cos(back));
  }
  float turnedOver = 2. * fold - x + roll * PI;
  if (turnedOver <= reach) return mix(F((line + along * turnedOver) / A), vec3(.93), .35) * .92;
  return T(u) * (1. - .3 * (1. - S(0., .18, fold - x)));
}
vec3 curlFromSide(bool left, float reach, float s) { return curl(vec2(left ? 0. : A.x, .5), vec2(left ? 1. : -1., 0.), reach, s); }`;

/** Each is the body of a function of the progress `p` and the eased progress `s`. */
export const GL_TRANSITION_SHADERS: Record<GlKind, string> = {
  vortex: `float r = length((u - .5) * A);
    return mix(F(.5 + turned(u - .5, 7. * s * (1. - S(0., .9, r)) * SIGN)), T(u), S(0., .6, 1.35 * s - .7 * r));`,
  ripple: `vec2 d = (u - uPoint) * A;
    float far = length(d), rim = s * length(max(uPoint, 1. - uPoint) * A) * 1.12;
    vec2 q = u + normalize(d + .00001) * sin(55. * (far - rim)) * .018 * (1. - S(0., .16, abs(far - rim))) * (1. - p);
    return mix(F(q), T(q), S(rim, rim - .03, far));`,
  glitter: `vec2 g = 18. * u * A;
    vec2 cell = floor(uShape > .5 ? vec2(g.x + .5 * mod(floor(g.y), 2.), g.y) : vec2(g.x + g.y, g.x - g.y) * .7071);
    float t = .5 * N(cell) + .45 * (dot(u - .5, uDir) * .5 + .5), k = S(t, t + .06, 1.12 * p - .04);
    return mix(F(u), T(u), k) + .55 * (1. - abs(2. * k - 1.)) * step(.5, N(cell + 3.));`,
  honeycomb: `vec2 at = 9. * u * A, period = vec2(1., sqrt(3.));
    vec2 a = mod(at, period) - period / 2., b = mod(at - period / 2., period) - period / 2., g = dot(a, a) < dot(b, b) ? a : b;
    vec2 cell = floor((at - g) * 2. / period + .5) * period / 2.;
    float t = unit((1.25 * p - .55 * cell.x / (9. * A.x) - .25 * N(cell)) / .35);
    return max(dot(abs(g), period / 2.), abs(g.x)) <= .5 * (1. - t) ? F(u) : T(u);`,
  shredStrips: `vec2 way = vec2(0., 1.25 * (2. * mod(floor(14. * u.x), 2.) - 1.)), going = u - way * p * p, coming = u + way * (1. - s);
    if (uShape > .5) return inside(coming) ? T(coming) : F(u);
    return inside(going) ? F(going) : T(u);`,
  shredRects: `vec2 grid = vec2(12., 7.), cell = floor(u * grid), c = (cell + .5) / grid;
    float t = unit((1.4 * p - .4 * N(cell + 4.)) / .6), gone = uShape > .5 ? t - 1. : t;
    vec2 q = c + turned(u - c, 1.6 * gone * (.4 + .6 * N(cell))) / max(1. - abs(gone), .001);
    bool hit = inside(q) && floor(q * grid) == cell;
    return uShape > .5 ? (hit ? T(q) : F(u)) : (hit ? F(q) : T(u));`,
  fallOver: `float angle = s * 1.5708 * .97, lean = .7 * sin(angle), depth = cos(angle) - (1. - u.y) * lean, y = (1. - u.y) / depth;
    vec2 q = vec2(.5 + (u.x - .5) * (1. + y * lean), 1. - y);
    return depth > .001 && inside(q) ? F(q) * (1. - .5 * p * y) : T(u);`,
  drape: `float fold = sin(30. * u.x + 5. * p), w = .02 * s * fold;
    vec2 q = u + vec2(w / 2., 1.12 * s + w);
    return inside(q) ? F(q) * mix(1., .86 + .14 * fold, s) : T(u);`,
  curtains: `float side = .5 * (1. - s), x = .5 * min(u.x, 1. - u.x) / max(side, .0001);
    return x < .5 ? F(vec2(u.x < .5 ? x : 1. - x, u.y)) * (.78 + .22 * sin(140. * u.x)) : T(u);`,
  wind: `float shift = s * (.4 + 1.4 * N(vec2(floor(70. * u.y), 3.)));
    vec2 q = u + vec2(SIGN * shift, 0.);
    return inside(q) ? mix(T(u), F(q), S(0., .5, unit(1. - 1.2 * shift) + .1)) : T(u);`,
  prestige: `vec2 c = (u - .5) * A;
    float r = length(c) / (.5 * length(A)), k = S(1.15 * s, 1.15 * s - .12, .999 * fract(atan(c.y, c.x) / (2. * PI) + .5 + 1.2 * r));
    return mix(F(u), T(u), k) * (1. + .25 * sin(30. * r - 14. * p) * (1. - abs(2. * k - 1.)));`,
  fracture: `vec2 at = 5. * u * A, shard, centre;
    float nearest = 9., second = 9.;
    for (int row = -1; row <= 1; row++) for (int column = -1; column <= 1; column++) {
      vec2 cell = floor(at) + vec2(column, row), point = cell + vec2(N(cell), N(cell + 17.31));
      float far = distance(at, point);
      second = min(second, max(far, nearest));
      if (far < nearest) { nearest = far; shard = cell; centre = point / A / 5.; }
    }
    vec2 flight = .9 * s * (.35 + .8 * N(shard)) * normalize(centre - .5 + .0001);
    vec2 q = centre + turned(u - centre - flight, (.5 - N(shard + 7.)) * 1.6 * s);
    return inside(q) ? mix(F(q) * (.65 + .35 * S(0., .045, second - nearest)), T(u), S(.55, 1., s)) : T(u);`,
  crush: `vec2 grid = mix(220., 7., S(0., .75, s)) * A, block = floor(u * grid);
    float t = .55 * N(block) + .2;
    return mix(F(mix(u, (block + .5) / grid, S(0., .6, s))) * (1. - .25 * s * N(block + 5.)), T(u), S(t, t + .12, s));`,
  peel: `vec2 along = normalize(vec2(-1., -.45));
    return curl(A, along, dot(-A, along), s);`,
  curlSingle: 'return curlFromSide(uDir.x > 0., A.x, s);',
  curlDouble: 'return curlFromSide(u.x < .5, A.x / 2., s);',
  airplane: `vec2 q = turned(u - .5 - vec2(.9 * SIGN, -.95) * s, .55 * s * SIGN) / (1. - .7 * s);
    return inside(q + .5) ? F(q + .5) * (q.y > .45 * q.x ? 1. - .28 * s : 1.) : T(u);`,
  origami: `float panel = floor(6. * u.x), x = 6. * u.x - panel, angle = unit(1.5 * s - .06 * panel) * 1.5708;
    if (x > cos(angle)) return T(u);
    return F(vec2((panel + x / max(cos(angle), .001)) / 6., u.y)) * (1. - .38 * sin(angle) * (.4 + .6 * mod(panel, 2.)));`,
};

export const glTransitionSource = (kind: GlKind): string => `${COMMON}
vec3 colour(float p, float s) { ${GL_TRANSITION_SHADERS[kind]} }
void main() { gl_FragColor = vec4(colour(uP, S(0., 1., uP)), 1.); }`;

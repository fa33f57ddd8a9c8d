import type { Vertex } from '../../compose/geometry';
import { clamp } from '../../model/fields';
import { times } from './clipShapes';

export interface PathOptions {
  scale?: number;
  reverse?: boolean;
}

const CURVE_POINTS = 24;
const POINTS_OF_COMMAND: Record<string, number> = { M: 1, L: 1, Q: 2, C: 3 };

const between = ([ax, ay]: Vertex, [bx, by]: Vertex, t: number): Vertex => [ax + (bx - ax) * t, ay + (by - ay) * t];
const onCurve = (controls: Vertex[], t: number): Vertex =>
  controls.length === 1
    ? controls[0]!
    : onCurve(
        controls.slice(1).map((point, i) => between(controls[i]!, point, t)),
        t,
      );

function readPoints(path: string): Vertex[] {
  const tokens = path.match(/-?(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?|[MLCQZE]/gi) ?? [];
  const points: Vertex[] = [];
  let [command, start]: [string, Vertex] = ['', [0, 0]];
  const isLetter = (token = '') => /^[a-z]/i.test(token);
  const number = () => (isLetter(tokens[0]) ? 0 : Number(tokens.shift() ?? 0));
  while (tokens.length && !/^e/i.test(tokens[0]!)) {
    const [name, current] = [command.toUpperCase(), points.at(-1) ?? start];
    const count = POINTS_OF_COMMAND[name];
    if (isLetter(tokens[0])) {
      command = tokens.shift()!;
      if (/z/i.test(command)) points.push(start);
    } else if (!count) tokens.shift();
    else {
      const [x, y] = name === command ? [0, 0] : current;
      const read = times(count, (): Vertex => [x + number(), y + number()]);
      points.push(
        ...(count === 1 ? read : times(CURVE_POINTS, (k) => onCurve([current, ...read], (k + 1) / CURVE_POINTS))),
      );
      if (name === 'M') [start, command] = [read[0]!, command === 'M' ? 'L' : 'l'];
    }
  }
  return points.length ? points : [[0, 0]];
}

/** A path of PowerPoint's timing, in shares of the slide from where the element stands. `at` moves along it at an even pace. */
export function parseMotionPath(
  path: string,
  { scale = 1, reverse }: PathOptions = {},
): { at(progress: number): Vertex; end: Vertex } {
  const read = readPoints(path);
  const [originX, originY] = reverse ? read.reverse()[0]! : [0, 0];
  const points = read.map(([x, y]): Vertex => [(x - originX) * scale, (y - originY) * scale]);
  let total = 0;
  const lengths = points.map(([x, y], i) => {
    const [fromX, fromY] = points[i - 1] ?? [x, y];
    total += Math.hypot(x - fromX, y - fromY);
    return total;
  });
  return {
    end: points.at(-1)!,
    at(progress) {
      const length = clamp(progress) * total;
      const i = lengths.findIndex((reached) => reached >= length);
      return i > 0
        ? between(points[i - 1]!, points[i]!, (length - lengths[i - 1]!) / (lengths[i]! - lengths[i - 1]!))
        : points[0]!;
    },
  };
}

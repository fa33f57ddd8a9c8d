import { escapeRegExp } from '../../platform';
import type { TextRun } from '../scene/sceneNode';

/** The runs of each line with the phrases marked, the longer where two begin together; nothing when none occurs. */
export function emphasisSpans(
  lines: readonly string[],
  phrases: readonly string[],
  color: string,
): TextRun[][] | undefined {
  const wanted = phrases
    .map((phrase) => phrase.trim())
    .filter((phrase) => phrase && lines.some((line) => line.includes(phrase)));
  if (!wanted.length) return undefined;
  wanted.sort((a, b) => b.length - a.length);
  const anyPhrase = new RegExp(`(${wanted.map(escapeRegExp).join('|')})`);
  return lines.map((line) =>
    line
      .split(anyPhrase)
      .map((text, i): TextRun => (i % 2 ? { text, color, bold: true } : { text }))
      .filter((run) => run.text || !line),
  );
}

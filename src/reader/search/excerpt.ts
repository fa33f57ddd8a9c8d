import { collapseSpaces } from '../../platform';

const BEFORE = 36;
const AFTER = 160;

/** The words around the first place that has the term; else how the text begins. */
export function excerptAroundMatch(text: string, term: string, maximum = 220): string {
  const line = collapseSpaces(text);
  const wanted = term.trim().toLowerCase();
  const at = wanted ? line.toLowerCase().indexOf(wanted) : -1;
  if (at < 0) return line.length > maximum ? `${line.slice(0, maximum)}…` : line;
  const start = Math.max(0, at - BEFORE);
  const end = at + wanted.length + AFTER;
  return `${start > 0 ? '…' : ''}${line.slice(start, end)}${end < line.length ? '…' : ''}`;
}

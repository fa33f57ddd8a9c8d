import { announce } from '../../platform';
import { parsePassageReference } from '../../scripture/references';

const MOST_REFERENCES = 8;
const LONGEST_REFERENCE = 40;

/** The passages that a text names, as it writes them; those that are already known come first. */
export function collectScriptureRefs(text: string, known: readonly string[] = []): string[] {
  // "약 3,000명" are about 3,000 people, and not James 3.
  const pieces = text.split(/[;·|/()\n]|,(?!\d{3}(?!\d))/).map((piece) => piece.trim());
  const candidates = [
    ...known.map((reference) => reference.trim()),
    ...pieces.filter(({ length }) => length <= LONGEST_REFERENCE),
  ];
  const references = new Set<string>();
  for (const candidate of candidates) {
    if (references.size === MOST_REFERENCES) break;
    if (candidate && parsePassageReference(candidate)) references.add(candidate);
  }
  return [...references];
}

export const dispatchOpenBiblePassage = (reference: string): void =>
  announce('halvenmoor-open-bible-passage', { reference });

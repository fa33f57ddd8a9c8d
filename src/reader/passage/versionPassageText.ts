import { applyBaptismTerm } from '../../platform';

/** The verses of one translation as they are copied: its name, the passage, and a line for each verse. */
export function formatVersionPassageForInsert(
  version: string,
  reference: string,
  verses: readonly { num: string | number; text: string }[],
): string {
  const head = [version, reference].map((line) => line.trim()).filter(Boolean);
  const lines = verses.flatMap(({ num, text }) => {
    const verse = applyBaptismTerm(text.trim());
    const number = String(num).trim();
    // A heading counts as verse 0.
    return verse ? [Number(number) === 0 ? verse : `${number.padStart(2, '0')} ${verse}`] : [];
  });
  return [head, lines]
    .map((part) => part.join('\n'))
    .filter(Boolean)
    .join('\n\n');
}

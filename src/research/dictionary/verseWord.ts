import { escapeRegExp } from '../../platform';

const PARTICLES =
  '으로서|으로|에게|에서|부터|까지|처럼|께|이라도|이라|라고|은|는|이|가|을|를|에|의|와|과|로|도|만|보다|님|들|여';

/** Where a word stands in a verse as a word of its own; a Korean one may carry a particle. */
export function findWordInVerse(
  text: string,
  word: string | undefined,
  language: string,
): { start: number; word: string } | null {
  const wanted = escapeRegExp(word?.trim() ?? '');
  if (!wanted) return null;
  const patterns =
    language === 'ko'
      ? [
          `(?<![가-힣])${wanted}(?=$|[^가-힣]|${PARTICLES})`,
          // "기도하는", "목자시니": two syllables tell a word by its beginning, while 주 also begins 주신.
          `(?<![가-힣])${wanted}(?<=[가-힣]{2})`,
        ]
      : [`(?<![\\p{L}\\p{N}])${wanted}(?![\\p{L}\\p{N}])`];
  const found = patterns.map((pattern) => new RegExp(pattern, 'iu').exec(text)).find(Boolean);
  return found ? { start: found.index, word: found[0] } : null;
}

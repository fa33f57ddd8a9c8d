import { CodedError, pickLocaleText } from '../../../platform';
import { buildBibleBundleFromRows } from '../../../scripture';
import { withoutExtension } from '../formats';
import type { ModuleParseRequest, ParsedModulePayload, ParsedVerse } from '../payload';

export const versionNameOf = ({ fileName = '', code }: ModuleParseRequest): string =>
  withoutExtension(fileName) || code;

export const biblePayload = (
  verses: ParsedVerse[],
  versionName: string,
  source: string,
  copyright: string,
): ParsedModulePayload => ({
  category: 'bible',
  bundle: buildBibleBundleFromRows(verses, versionName, source, copyright),
  verses,
});

/** The file is sound, but holds no verse. */
export const noVerses = (korean: string, english: string) =>
  new CodedError('NO_VERSES', pickLocaleText(korean, english));

/** Asking for a book's name is slow, and a file asks for the same few all the time. */
export function remembering<Answer>(find: (text: string) => Answer): (text: string) => Answer {
  const answers = new Map<string, Answer>();
  return (text) => {
    if (!answers.has(text)) answers.set(text, find(text));
    return answers.get(text) as Answer;
  };
}

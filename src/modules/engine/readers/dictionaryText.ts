import type { LeftOut } from '../account';
import type { ParsedDictionaryEntry } from '../payload';
import { readList } from './plainList';

export interface DictionaryTextReading {
  entries: ParsedDictionaryEntry[];
  leftOut: LeftOut[];
  /** Whether the text is made of entries, also where nobody says that it is a dictionary. */
  isSure: boolean;
}

export function parseDictionaryText(source: string): DictionaryTextReading {
  const lines = source.split('\n');
  const readAs = (chosen: string | null) => readList(lines, { chosen, likely: chosen ?? '', fileName: '', book: '' });
  const sure = readAs(null);
  const { dictionaryEntries = [], leftOut = [] } = sure ?? readAs('dictionary') ?? {};
  return { entries: dictionaryEntries, leftOut, isSure: sure !== null };
}

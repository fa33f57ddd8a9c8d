import { pickLocaleText } from '../../../platform';
import { KOREAN_BOOK_SET } from '../../../scripture/references';
import {
  dictionaryBundleOf,
  type ModuleParseRequest,
  type ParsedDictionaryEntry,
  type ParsedModulePayload,
} from '../payload';
import { importContentToText } from '../sourceText';
import { biblePayload, noVerses, versionNameOf } from './biblePayload';
import { parseBibleTextWithAutoRepair } from './bibleText';
import { parseDictionaryText } from './dictionaryText';

/** Any prose falls into blocks. Unless the user says that it is a dictionary, most of them must begin with a term. */
const readsLikeDictionary = (entries: readonly ParsedDictionaryEntry[]) =>
  entries.filter(({ headword }) => headword.length <= 40).length * 2 > entries.length;

function asDictionary(text: string, request: ModuleParseRequest): ParsedModulePayload {
  const entries = parseDictionaryText(text);
  if (!entries.length || !(request.lockCategory || readsLikeDictionary(entries)))
    throw new Error(
      pickLocaleText(
        '텍스트에서 사전/주석 항목을 찾을 수 없습니다. "용어: 설명" 또는 빈 줄로 구분된 항목 형식을 사용해 주세요.',
        'No dictionary or commentary entries were found in the text. Use "Term: definition" or entries separated by blank lines.',
      ),
    );
  return {
    category: request.category,
    bundle: dictionaryBundleOf(entries, versionNameOf(request), 'Text Import'),
    dictionaryEntries: entries,
  };
}

export async function parsePlainText(request: ModuleParseRequest): Promise<ParsedModulePayload> {
  const text = importContentToText(request.content);
  if (request.category !== 'bible') return asDictionary(text, request);
  const { verses } = parseBibleTextWithAutoRepair(text);
  const known = verses.filter(({ book }) => KOREAN_BOOK_SET.has(book)).length;
  const entries = known && request.lockCategory ? [] : parseDictionaryText(text);
  // A dictionary cites verses too, and some of its lines read like one.
  if (entries.length > known * 2 && readsLikeDictionary(entries))
    throw noVerses(
      '텍스트가 성경 구절 형식이 아니라 사전/주석 항목 형식(용어: 설명)으로 보입니다. 가져오기 종류를 「사전」 또는 「주석」으로 선택한 뒤 다시 시도해 주세요.',
      'The text looks like dictionary or commentary entries (Term: definition), not Bible verses. Choose “Dictionary” or “Commentary” as the import type and try again.',
    );
  if (known) return biblePayload(verses, versionNameOf(request), 'Text Import', 'User Import (TXT)');
  throw noVerses(
    '텍스트 파일에서 구절을 찾을 수 없습니다. "창세기 1:1 …" 또는 "1:1 …" 형식을 사용해 주세요.',
    'No verses were found in the text file. Use the "Genesis 1:1 …" or "1:1 …" format.',
  );
}

import { isPlainObject, pickLocaleText } from '../../platform';
import type { BibleVerse } from '../references';
import { getRegistryModule } from './moduleRegistry';

/** A public service that gives Bibles chapter by chapter. A build may name another one of its kind. */
export const HELLOAO_API_BASE: string = import.meta.env.VITE_HELLOAO_API_BASE ?? 'https://bible.helloao.org/api';

/** The service's names for texts whose registry row has none. */
const TRANSLATION_IDS = new Map([
  ['asv', 'eng_asv'],
  ['web', 'eng_web'],
  ['oeb', 'eng_web'],
  ['ylt', 'eng_ylt'],
  ['darby', 'eng_dby'],
]);
const COMMENTARY_IDS = new Map([
  ['matthew_henry', 'matthew-henry'],
  ['jfb', 'jamieson-fausset-brown'],
  ['adam_clarke', 'adam-clarke'],
  ['john_gill', 'john-gill'],
  ['keil_delitzsch', 'keil-delitzsch'],
]);
export const resolveHelloAoTranslationId = (code: string): string | undefined =>
  getRegistryModule(code)?.helloao_id ?? TRANSLATION_IDS.get(code);
export const resolveHelloAoCommentaryId = (code: string): string | undefined =>
  getRegistryModule(code)?.helloao_commentary_id ?? COMMENTARY_IDS.get(code);

export async function fetchHelloAoChapter(
  translationId: string,
  bookCode: string,
  chapter: number,
): Promise<{ verses: BibleVerse[] }> {
  const path = [translationId, bookCode, chapter].map(encodeURIComponent).join('/');
  const response = await fetch(`${HELLOAO_API_BASE}/${path}.json`);
  if (!response.ok) {
    const message = pickLocaleText('성경 본문을 불러올 수 없습니다', 'Could not load Bible text');
    throw new Error(`${message} (${response.status})`);
  }
  return { verses: versesOf(await response.json()) };
}

function versesOf(answer: unknown): BibleVerse[] {
  if (!isPlainObject(answer)) return [];
  const chapter = isPlainObject(answer.chapter) ? answer.chapter : answer;
  const list = chapter.verses ?? chapter.content;
  return (Array.isArray(list) ? list : [])
    .filter(isPlainObject)
    .map((item) => ({ verse: Number(item.verse ?? item.number ?? 0), text: String(item.text ?? '').trim() }))
    .filter(({ verse, text }) => verse > 0 && text);
}

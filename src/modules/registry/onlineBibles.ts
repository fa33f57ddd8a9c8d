import { isPlainObject, pickLocaleText, textOf, trimmedTextOf } from '../../platform';
import { HELLOAO_API_BASE, normalizeBibleBundle } from '../../scripture';
import { type BibleBundle, bookNameFromUsfmCode, canonicalBookName } from '../../scripture/references';
import { recordsIn } from '../engine/payload';

/** A public collection of free Bibles as JSON files. A build may name another one of its kind. */
export const SCROLLMAPPER_JSON_BASE: string =
  import.meta.env.VITE_SCROLLMAPPER_JSON_BASE ??
  'https://raw.githubusercontent.com/scrollmapper/bible_databases/master/formats/json';

export const helloAoSite = () => HELLOAO_API_BASE.replace(/\/api$/, '');

/** Fails with the given words, and says so when it was the connection that failed. */
export async function fetchOrFail(address: string, failure: string, subject?: string): Promise<Response> {
  const response = await fetch(address).catch(() => {
    throw new Error(
      `${failure}. ${pickLocaleText('인터넷 연결을 확인한 뒤 다시 시도해 주세요.', 'Check the connection and try again.')}`,
    );
  });
  if (!response.ok) throw new Error(`${failure} (${response.status})${subject ? `: ${subject}` : ''}`);
  return response;
}

/** What isn't a JSON object, such as the page of a hotel's network, holds no books. */
const recordFrom = async (response: Response) => recordsIn([await response.json().catch(() => null)])[0] ?? {};

/** By its whole name only: these sources also hold "Judith" and "Psalm 151". */
const bookNamed = (name: unknown) =>
  canonicalBookName(trimmedTextOf(name).replace(/^Revelation of John$/, 'Revelation'), false);

/** The lines of a poem come as items of their own, without a blank between them. */
function helloAoText(item: unknown): string {
  if (!isPlainObject(item)) return textOf(item);
  return (item.poem || item.lineBreak ? ' ' : '') + textOf(item.text);
}

/**
 * The service takes the blanks from around a footnote and from around the words of Jesus. None belongs before a closing
 * mark, behind an opening one or into Chinese.
 */
const joinHelloAoTexts = (texts: readonly string[]): string =>
  texts
    .filter(Boolean)
    .join('\0')
    .replace(/(?<![\s(“‘«—\p{sc=Han}\u3000-\u303f\uff00-\uff65])\0(?=["“‘«(]*(?!\p{sc=Han})[\p{L}\p{N}])/gu, ' ')
    .replaceAll('\0', '');

function helloAoChapter(entry: Record<string, unknown>) {
  const { number, content } = isPlainObject(entry.chapter) ? entry.chapter : entry;
  const verses = recordsIn(content)
    .filter(({ type }) => type === 'verse')
    .map((verse) => ({
      verse: Number(verse.number),
      text: joinHelloAoTexts((Array.isArray(verse.content) ? verse.content : []).map(helloAoText)),
    }));
  return { chapter: Number(number), verses };
}

interface Credits {
  title: string;
  copyright: string;
}

function withBooks(bundle: BibleBundle, failure: string): BibleBundle {
  if (!Object.keys(bundle.books).length) throw new Error(failure);
  return bundle;
}

export async function fetchHelloAoBible(id: string, { title, copyright }: Credits): Promise<BibleBundle> {
  const failure = pickLocaleText('HelloAO 전체 성경 다운로드 실패', 'Failed to download the full HelloAO Bible');
  const answer = await recordFrom(await fetchOrFail(`${HELLOAO_API_BASE}/${id}/complete.json`, failure, id));
  const books = recordsIn(answer.books).flatMap((book) => {
    const name =
      bookNameFromUsfmCode(textOf(book.id ?? book.usfm).toUpperCase()) ??
      bookNamed(book.name) ??
      bookNamed(book.commonName);
    return name ? [[name, recordsIn(book.chapters).map(helloAoChapter)] as const] : [];
  });
  return withBooks(
    normalizeBibleBundle({ versionName: title, copyright, source: helloAoSite(), books: Object.fromEntries(books) }),
    pickLocaleText(
      'HelloAO 데이터를 BibleBundle로 변환하지 못했습니다.',
      'Could not convert the HelloAO data to a Bible bundle.',
    ),
  );
}

export async function fetchScrollmapperBible(file: string, { title, copyright }: Credits): Promise<BibleBundle> {
  const failure = pickLocaleText('scrollmapper 다운로드 실패', 'scrollmapper download failed');
  const answer = await recordFrom(await fetchOrFail(`${SCROLLMAPPER_JSON_BASE}/${file}`, failure, file));
  const books = recordsIn(answer.books).flatMap((book) => {
    const name = bookNamed(book.name);
    const chapters = recordsIn(book.chapters).map(({ chapter, verses }) => ({
      chapter: Number(chapter),
      verses: recordsIn(verses).map(({ verse, text }) => ({ verse: Number(verse), text: textOf(text) })),
    }));
    return name ? [[name, chapters] as const] : [];
  });
  return withBooks(
    normalizeBibleBundle({
      versionName: title,
      copyright: copyright.trim() || textOf(answer.translation) || 'Public Domain',
      source: SCROLLMAPPER_JSON_BASE,
      books: Object.fromEntries(books),
    }),
    pickLocaleText('scrollmapper 데이터를 변환하지 못했습니다.', 'Could not convert the scrollmapper data.'),
  );
}

// Finds the quotations in a text, who says each of them, and which passage the text names for it.
import {
  englishBookName,
  type PassageReference,
  passageContainsVerse,
  RANGE_SIGNS,
  type ReferenceInText,
  readTypedReference,
  referencesIn,
} from '../../scripture/references';
import { isNextSentence, isReworded, type Speaker, speakerOf } from './speakers';

export interface Quotation {
  at: number;
  /** With its marks. */
  whole: string;
  quoted: string;
  speaker: Speaker;
  /** The reference that the text gives for these words. */
  named?: ReferenceInText;
  /** Its sentence up to it, and the sentence before if it begins its own. Each reference is replaced by "§". */
  lead: string;
  /** The first part, where the speaker is named in the middle: “Surely,” says David, “goodness and mercy …”. */
  begun: string;
}

/** What is shorter is a title or a word that is explained, no verse. */
const LEAST = 8;
const QUOTATION =
  /“([^“”]+)”|「([^「」]+)」|『([^『』]+)』|"((?:[^"\n]|\n(?!\n))+)"|‘((?:[^‘’]|’(?=[a-z]))+)’|(?<![\p{L}\d])'((?:[^'\n]|(?<=[a-z])'(?=[a-z]))+)'(?![a-z])/gu;

/** A verse without its book, which is that of the passage that the text is about: "18절", "8장 18절", "verse 8". */
const VERSE_ALONE = new RegExp(
  String.raw`(?<![\d:장편]\s?)(?:(\d{1,3})장\s?)?(\d{1,3})(?:\s?절?\s?[${RANGE_SIGNS}]\s?(\d{1,3}))?\s?절(?![가-힣]*[기반망])|\b(?:verses?|vv?\.)\s?(\d{1,3})(?:\s?[${RANGE_SIGNS}]\s?(\d{1,3}))?`,
  'gi',
);
/** Near one of these words "verse 2" is that of a hymn. */
const HYMN = /찬송가|찬송 \d|가사|hymn|stanza/i;

/** A chapter without a verse, as "Hebrews 11", which `referencesIn` leaves out. */
const CHAPTER_ALONE = /\b(?:[1-3] )?[A-Z][a-z]+ \d{1,3}(?![\d:])/g;

const chaptersIn = (text: string, named: readonly ReferenceInText[]) =>
  [
    ...named,
    ...[...text.matchAll(CHAPTER_ALONE)].map(({ index: at, 0: written }) => ({
      at,
      passage: readTypedReference(written),
    })),
  ]
    .filter(({ passage }) => passage)
    .sort((a, b) => a.at - b.at);

function versesAlone(
  text: string,
  home: PassageReference | null,
  named: readonly ReferenceInText[],
): ReferenceInText[] {
  if (!home) return [];
  const chapters = chaptersIn(text, named);
  return [...text.matchAll(VERSE_ALONE)].flatMap((match) => {
    const [written, chapter = home.chapter, korean, koreanEnd, english, englishEnd] = match;
    const startVerse = Number(korean ?? english);
    const passage = { book: home.book, chapter: Number(chapter), startVerse };
    const isOfHymn = HYMN.test(text.slice(Math.max(0, match.index - 40), match.index + 40));
    // Once the text has named another chapter, "verse 12" may be from either, so it counts as no reference.
    const last = match[1] ? undefined : chapters.findLast(({ at }) => at < match.index)?.passage;
    const isMeant = !last || (last.book === home.book && last.chapter === home.chapter);
    return isMeant && !isOfHymn && passageContainsVerse(home, passage.chapter, startVerse)
      ? { at: match.index, written, passage: { ...passage, endVerse: Number(koreanEnd ?? englishEnd ?? startVerse) } }
      : [];
  });
}

/** A reference right behind a quotation. */
const BEHIND =
  /^[.,]?\s*(?:[([]\s*§(?:\s*[,;·]\s*§)*(?:\s?말씀|[,;]?\s*(?:개역한글|KJV))?\s*[)\]]|[—–-]+\s*§|(?:이?라)?는\s§의?\s?(?:말씀|구절|본문|약속|선언))/;
/** The next sentence says where the words stand: "That is §". In "Verse 7 goes further" the verse is another one. */
const IS_SOURCE =
  /^\s+(?:\S+\s){0,2}§(?:의?\s?(?:말씀|구절))?(?:입|이었습|였습)니다|^\s+(?:That|This|It)(?: is|['’]s) §/;
/** A reference on the line below the quotation: "— 로마서 8:28", "(로마서 8:28)", "— Romans 8:28 (NIV)". */
const ON_NEXT_LINE = /^[.,]?\s*\n\s*(?:[—–-]+\s*§(?:,? ?[A-Z]{3,5}| ?\([^()\n]*\))?|\(§[^()\n]*\))[.,]?[ \t]*(?=\n|$)/;
/** A reference with a note, which says that the words aren't our Bible's: "(요 3:16, 새번역)", "(요 3:16 참조)". */
const WITH_NOTE = /^[.,]?\s*[([][^)\]§]*§[^)\]]*\p{L}/u;
export const ENDS_AS_SENTENCE = /[.,;:!?…]$|[다라까요냐뇨자지며고니사서오소네나랴느](?:["'”’])?$/;

/** Korean titles don't end as a sentence: "세상을 이기는 믿음". English ones have capitals: "Faith That Overcomes". */
const isTitle = (quoted: string): boolean =>
  /[가-힣]/.test(quoted)
    ? !ENDS_AS_SENTENCE.test(quoted)
    : !/[.,;:!?…]/.test(quoted) && !/(?:^|\s)[a-z]{5,}/.test(quoted);
/** Announces a title, which may be a whole sentence: "1주차: “하나님은 실수하지 않으신다” (로마서 8:28)". */
const NAMES_TITLE = /(?:제목|주제|설교|\d\s?주차?|\btitle|\btheme|\bweek \d+)[^\p{L}\d]*:[^\p{L}\d]*$/iu;

/** The first part of a quotation, and its speaker, before the part that goes on. */
const BEGUN = /["“]([^"“”\n]+,)["”]\s[^"“”.!?:\n]{1,60},\s$/;
const GOES_ON = /^(?:I\b|[a-z])/;

const SENTENCE_END = /[.!?。…:]["'”’」』)\]]*\s+|\n+/g;

/** Everything that a text quotes, with who says it. `references` are those of the whole text. */
export function quotationsIn(text: string, references: readonly ReferenceInText[]): Quotation[] {
  const masked = (from: number, to: number) =>
    references
      .filter(({ at, written }) => at >= from && at + written.length <= to)
      .reduceRight(
        (part, { at, written }) => `${part.slice(0, at - from)}§${part.slice(at - from + written.length)}`,
        text.slice(from, to),
      );
  let last = 0;
  return [...text.matchAll(QUOTATION)].flatMap((match) => {
    const [whole, ...inMarks] = match;
    const quoted = inMarks.find((part) => part !== undefined) ?? '';
    const [at, end] = [match.index, match.index + whole.length];
    const from = last;
    last = end;
    if (quoted.length < LEAST || !/\s/.test(quoted)) return [];
    const ends = [...text.slice(from, at).matchAll(SENTENCE_END)]
      .map(({ index, 0: sign }) => from + index + sign.length)
      // The full stop in "Rom. 8:32" ends no sentence.
      .filter((place) => !references.some((each) => place > each.at && place < each.at + each.written.length));
    const isLed = !/[\p{L}\d]/u.test(text.slice(ends.at(-1) ?? from, at));
    // "It says" means the verse in the sentence before: "Look at Romans 5:8. It says, “…”"
    const isIt = /^(?:there )?it \w+[,:]?\s*$/i.test(text.slice(ends.at(-1) ?? from, at));
    const opening = ends.at(isIt ? -2 : -1);
    const [earlierStart = from, start = from] = isLed ? [ends.at(-2), opening] : [opening, opening];
    const rest = masked(end, Math.min(text.length, end + 120));
    const [after = ''] = ON_NEXT_LINE.exec(rest) ?? /^.*?(?:[.!?](?=\s|$)|\n|$)/s.exec(rest) ?? [];
    const [source = ''] = BEHIND.exec(after) ?? [];
    const isBehind = source !== '';
    // A reference in brackets behind one quotation doesn't belong to the next: “…” (§). “…”
    const sources = /^\p{L}/u.test(source) ? 0 : source.split('§').length - 1;
    const nearest = references.filter((reference) => reference.at >= end)[sources - 1];
    if (nearest) last = nearest.at + nearest.written.length;
    const isOfQuotation =
      isBehind || IS_SOURCE.test(after) || !isNextSentence(quoted, { before: masked(start, at), after });
    const behind =
      isOfQuotation && after.includes('§') ? references.find((reference) => reference.at >= end) : undefined;
    const before = references.findLast(
      (reference) => reference.at >= (isLed ? earlierStart : start) && reference.at < at,
    );
    const named = isBehind ? behind : (before ?? behind);
    const book = named?.passage?.book ?? '';
    const speaker = () =>
      speakerOf(quoted, {
        before: masked(start, at),
        earlier: isLed ? masked(earlierStart, start) : '',
        after,
        isWriter: (name) =>
          name.length > 1 && `${book} ${englishBookName(book)}`.split(' ').some((word) => word.startsWith(name)),
      });
    const lead = masked(isLed ? earlierStart : start, at);
    const begun = (GOES_ON.test(quoted) && BEGUN.exec(text.slice(0, at))?.[1]) || '';
    const isTitled = isTitle(quoted) || NAMES_TITLE.test(lead);
    const known = isTitled ? 'nobody' : isBehind ? 'scripture' : WITH_NOTE.test(after) ? 'person' : undefined;
    // A hymn isn't Scripture, unless its verse is named: "The hymn in Philippians 2:6 says, “…”"
    const isSung = !isBehind && !lead.includes('§') && /\bhymn\b/i.test(lead);
    const said = isSung || isReworded(lead, after) ? 'person' : (known ?? speaker());
    return { at, whole, quoted, speaker: said, named, lead, begun };
  });
}

export const allReferencesIn = (text: string, home: string): ReferenceInText[] => {
  const named = referencesIn(text);
  const isNew = ({ at }: ReferenceInText) => !named.some((each) => at >= each.at && at < each.at + each.written.length);
  return [...named, ...versesAlone(text, readTypedReference(home), named).filter(isNew)].sort((a, b) => a.at - b.at);
};

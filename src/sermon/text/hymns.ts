import { collapseSpaces, getAppLocale, isPlainObject, parseJsonLoose, textOf, trimmedTextOf } from '../../platform';
import { joinParagraphs, nonEmptyLines } from './paragraphs';

/** `type`, `number`, `title` and `reason`, as loosely as an AI writes them. */
export type HymnRecommendation = Readonly<Record<string, unknown>>;
export type HymnKind = 'hymn' | 'ccm_hymn' | 'ccm_praise';

const LABELS = {
  hymn: { en: 'Hymn', ko: '새찬송가' },
  ccm_hymn: { en: 'Hymn CCM', ko: '찬송 CCM' },
  ccm_praise: { en: 'Praise CCM', ko: '찬양 CCM' },
} as const;

export const HYMN_ROW_STYLES = `
p.sermon-hymn-row { display: block; margin: 0 0 0.4rem; line-height: 1.45; }
.sermon-hymn-row__title { display: block; font-weight: 700; break-after: avoid; }
.sermon-hymn-row__reason { display: block; font-weight: 500; }
.sermon-hymn-break { display: none; }`;

export const hymnKindLabel = (kind: HymnKind, language: string): string =>
  LABELS[kind][language === 'en' ? 'en' : 'ko'];
export const hymnReasonPrefix = (language: string): string => (language === 'en' ? 'Why this song: ' : '추천이유: ');

export const cleanHymnNumber = (number: unknown): string => collapseSpaces(textOf(number).replaceAll('장', ''));

export const cleanHymnTitle = (title: unknown): string =>
  collapseSpaces(
    [
      /^새찬송가\s*|^찬송가?\s*(?=\d+\s*장)/,
      /^\d+\s*장\s*[-:]?\s*/,
      /^찬송\s*CCM\s*[-:]?\s*/i,
      /^찬양\s*CCM\s*[-:]?\s*/i,
      /^\[?CCM\]?\s*-?\s*/i,
      /\s*\((?:새?찬송가?\s*)?\d+\s*장\)$/,
    ]
      .reduce((rest, label) => rest.replace(label, ''), trimmedTextOf(title))
      .replace(/^["“]([^"“”]*)["”]$/, '$1'),
  );

/** Models also write it into the title: "304장 그 크신 하나님의 사랑", "찬송가 304장 …", "… (304장)". */
const hymnNumberOf = ({ number, title }: HymnRecommendation): string =>
  cleanHymnNumber(number) || (/(?:^|\()(?:새?찬송가?\s*)?(\d+)\s*장/.exec(trimmedTextOf(title))?.[1] ?? '');

/** `position` counts among the CCM entries: of those that don't say which they are, the first is the hymn. */
export function classifyHymnKind(entry: HymnRecommendation, position = -1): HymnKind {
  const [type, title] = [trimmedTextOf(entry.type).toLowerCase(), textOf(entry.title)];
  const byPosition = position === 0 ? 'ccm_hymn' : 'ccm_praise';
  if (/찬양\s*ccm/i.test(title) || /praise|찬양/.test(type)) return 'ccm_praise';
  if (/찬송\s*ccm/i.test(title) || /^ccm(?:[_-]hymn|_song)$/.test(type)) return 'ccm_hymn';
  if (/^ccm$|worship|contemporary/.test(type)) return byPosition;
  if (hymnNumberOf(entry)) return 'hymn';
  return !type || type.includes('ccm') ? byPosition : 'ccm_praise';
}

export const isCcmEntry = (entry: HymnRecommendation): boolean => classifyHymnKind(entry) !== 'hymn';

/** For a badge: "305장", "Hymn 305", "찬양 CCM". */
export function hymnShortLabel(entry: HymnRecommendation, language: string): string {
  const kind = classifyHymnKind(entry);
  if (kind !== 'hymn') return hymnKindLabel(kind, language);
  const number = hymnNumberOf(entry);
  if (!number) return hymnKindLabel(kind, language);
  return language === 'en' ? `Hymn ${number}` : `${number}장`;
}

export function formatHymnLine(entry: HymnRecommendation, language: string, position = -1): string {
  const [kind, title] = [classifyHymnKind(entry, position), cleanHymnTitle(entry.title)];
  if (!title) return '';
  if (kind !== 'hymn') return `${hymnKindLabel(kind, language)} - ${title}`;
  const label = hymnShortLabel(entry, language);
  return `${/^\d/.test(label) ? `${hymnKindLabel(kind, language)} ${label}` : label} - ${title}`;
}

/** A list or a single entry, also as JSON text. */
export const parseHymnList = (value: unknown): HymnRecommendation[] =>
  [parseJsonLoose(value)].flat().filter(isPlainObject);

/** The text of a manuscript's hymn section, in the user's language. */
export function formatHymnRecommendations(value: unknown): string {
  const language = getAppLocale();
  const entries = parseHymnList(value).filter(({ title }) => trimmedTextOf(title));
  const ccm = entries.filter(isCcmEntry);
  return joinParagraphs(
    entries.map((entry) => {
      // A line that names no hymn would end the list of them.
      const reason = collapseSpaces(textOf(entry.reason)).replace(REASON_LINE, '').trimStart();
      const line = formatHymnLine(entry, language, ccm.indexOf(entry));
      return (reason ? `${line}\n${hymnReasonPrefix(language)}${reason}` : line).trim();
    }),
  );
}

/** "새찬송가 305장은 …" is part of a reason, not the next hymn. */
const NEXT_HYMN =
  /(?=새찬송가\s+(?:\d+\s*장(?![가-힣])|\d*\s*-)|(?:찬송|찬양)\s*CCM(?![가-힣])|\bHymn\s+\d|\b(?:Hymn|Praise) CCM)/gi;
const REASON_LABEL = String.raw`(?:추천\s*이유|Why this song)\s*[:：]`;
const REASON_LINE = new RegExp(`^${REASON_LABEL}`, 'i');
const HYMN_LINE =
  /^(?:(?:새?찬송가?|찬양)?\s*\d+\s*장(?![가-힣])|새찬송가\s*-|(?:찬송|찬양)?\s*CCM(?![가-힣])|Hymn\s*(?:\d|CCM|-)|Praise\s*(?:CCM|-))/i;

/** For an AI's answer: each hymn and each reason on a line of its own. */
export const splitHymnTextLines = (text: string): string[] =>
  nonEmptyLines(text.replace(NEXT_HYMN, '\n').replace(new RegExp(`(?=${REASON_LABEL})`, 'gi'), '\n'));

export const isReasonLine = (line: string): boolean => REASON_LINE.test(line);

/** "305장", "찬양 CCM - …" or the reason for a song. To be asked for lines below the tag of the hymns only. */
export const isHymnLine = (line: string): boolean => HYMN_LINE.test(line) || isReasonLine(line);

/** A line that names a hymn by nothing but its number. */
export const isHymnNumber = (line: string): boolean =>
  /^(?:(?:새?찬송가?|찬양)?\s*\d+\s*장|Hymn\s*(?:No\.?\s*)?\d+)$/i.test(line);

/** Pattern text: how a line begins that names a song. */
export const SONG_LABEL = String.raw`^\[?(?:새?찬송가?|찬양|(?:(?:closing|final) )?(?:hymn|song))\]?`;
/** A line that names a song: "찬송가 310장", "Hymn: Amazing Grace"; not "찬송가 310장 4절은 이렇게 끝납니다." */
const NAMES_SONG = new RegExp(String.raw`${SONG_LABEL}\s*(?:[:：–-]|(?:no\.?\s*)?\d)(?!.*\.["'”’」』)]*$)`, 'i');
export const namesSong = (line: string): boolean => NAMES_SONG.test(line);

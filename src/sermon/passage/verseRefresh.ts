// Gives the verse lines of a manuscript the user's corrected Bible text. What was changed by hand is left alone.
import { type AppLocale, applyBaptismTerm, collapseSpaces, escapeHtml } from '../../platform';
import { formatReferenceParts, type PassageReference } from '../../scripture/references';

export interface LabelledVerse {
  ref: string;
  text: string;
}

export interface VerseBlockRefreshPlan {
  replace: { verse: number; oldText: string; newText: string }[];
  skippedEdited: number[];
  skippedMissing: number[];
  unchanged: number;
  labelChange?: { from: string; to: string };
  labelBlocked?: true;
}

export type RefreshError = 'no-block' | 'multi-chapter' | 'label-mismatch';

interface Refresh {
  reference: string;
  oldVerses: readonly LabelledVerse[];
  newVerses: readonly LabelledVerse[];
  newLabel: string;
}

const VERSE_SPAN =
  /(<span[^>]*class="[^"]*\bsermon-bible-verse__num\b[^"]*"[^>]*>\s*0?(\d{1,3})\s*<\/span>\s*<span[^>]*class="[^"]*\bsermon-bible-verse__text\b[^"]*"[^>]*>)(.*?)<\/span>/gs;
const EDITED_MARK = /\s*·\s*(?:사용자 수정|user-edited)\s*$/;
const ENTITIES: Readonly<Record<string, string>> = {
  nbsp: '\u00a0',
  lt: '<',
  gt: '>',
  quot: '"',
  '#39': "'",
  amp: '&',
};

const decode = (html: string) => html.replace(/&(nbsp|lt|gt|quot|#39|amp);/g, (_, name) => ENTITIES[name] ?? '');
/** Both marks say only that the text was corrected, which is what a refresh is for. Older headings name a Bible in full. */
const plainLabel = (label: string) =>
  collapseSpaces(
    label.replace(/\s*·\s*(?:사용자 수정|user-edited|띄어쓰기 보정|spacing corrected)|\s*\([^()]*\)$/g, ''),
  );
/** A verse as its line shows it. */
export const bodyText = (text: string): string => applyBaptismTerm(text.trim());
export const verseNumberOf = ({ ref }: LabelledVerse): number => Number(/:\s*(\d+)\s*$/.exec(ref)?.[1] ?? 0);
const chapterOf = ({ ref }: LabelledVerse) => /(\d+)\s*:\s*\d+\s*$/.exec(ref)?.[1];
const occursOnce = (html: string, part: string) => html.split(part).length === 2;
const labelEnd = (label: string) => `(${label})</h2>`;
const isUntouched = (inner: string, oldText: string) => !inner.includes('<') && decode(inner) === bodyText(oldText);
const spansOf = (html: string, verse: number) =>
  [...html.matchAll(VERSE_SPAN)].filter((span) => Number(span[2]) === verse).map((span) => span[3] ?? '');

/** The book is called Psalms, but the heading says "Psalm 23:1". */
const plainReference = (text: string) => collapseSpaces(text).replace(/\bPsalms(?= \d)/, 'Psalm');

const headingLabels = (html: string, reference: string): string[] =>
  [...html.matchAll(/<h2\b[^>]*>([^<]*\(((?:[^()<]|\([^()<]*\))*)\)\s*)<\/h2>/gi)]
    .filter(([, text = '']) => plainReference(decode(text)).includes(plainReference(reference)))
    .map(([, , label = '']) => label);

/** The language of the passage's heading, which may be older than that of the app. */
export const headingLocale = (html: string, passage: PassageReference): AppLocale | undefined =>
  (['ko', 'en'] as const).find((locale) => headingLabels(html, formatReferenceParts(passage, locale)).length);

export function planVerseBlockRefresh(
  html: string,
  { reference, oldVerses, newVerses, newLabel }: Refresh,
): VerseBlockRefreshPlan | { error: RefreshError } {
  if (!oldVerses.length || !newVerses.length) return { error: 'no-block' };
  if (new Set([...oldVerses, ...newVerses].map(chapterOf)).size > 1) return { error: 'multi-chapter' };
  const [label, ...others] = headingLabels(html, reference);
  if (label === undefined || others.length || !html.match(VERSE_SPAN)) return { error: 'no-block' };
  if (plainLabel(decode(label)) !== plainLabel(newLabel)) return { error: 'label-mismatch' };

  const plan: VerseBlockRefreshPlan = { replace: [], skippedEdited: [], skippedMissing: [], unchanged: 0 };
  for (const old of oldVerses.filter(verseNumberOf)) {
    const [verse, oldText] = [verseNumberOf(old), old.text.trim()];
    const newText = newVerses.find((each) => verseNumberOf(each) === verse)?.text.trim();
    if (newText === oldText) {
      plan.unchanged++;
      continue;
    }
    const [inner, ...twice] = spansOf(html, verse);
    if (!newText || inner === undefined || twice.length) plan.skippedMissing.push(verse);
    else if (!isUntouched(inner, oldText)) plan.skippedEdited.push(verse);
    else plan.replace.push({ verse, oldText, newText });
  }
  const to = escapeHtml(newLabel);
  if (!plan.replace.length || to === label) return plan;
  if (occursOnce(html, labelEnd(label))) plan.labelChange = { from: label, to };
  else if (EDITED_MARK.test(to) && !EDITED_MARK.test(label)) plan.labelBlocked = true;
  return plan;
}

export function applyVerseBlockRefresh(html: string, { replace, labelChange }: VerseBlockRefreshPlan): string {
  const result = html.replace(VERSE_SPAN, (span, opening: string, number: string, inner: string) => {
    const change = replace.find(({ verse }) => verse === Number(number));
    const applies = change && spansOf(html, change.verse).length === 1 && isUntouched(inner, change.oldText);
    return applies ? `${opening}${escapeHtml(bodyText(change.newText))}</span>` : span;
  });
  if (result === html || !labelChange || !occursOnce(result, labelEnd(labelChange.from))) return result;
  return result.replace(labelEnd(labelChange.from), () => labelEnd(labelChange.to));
}

export function refreshedPassageFields(
  oldVerses: readonly LabelledVerse[],
  { replace }: VerseBlockRefreshPlan,
  oldText: string,
) {
  const bible_verses = oldVerses.map((old) => ({
    ...old,
    text: replace.find(({ verse }) => verse === verseNumberOf(old))?.newText ?? old.text,
  }));
  const lines = bible_verses.map((verse) => `${verseNumberOf(verse) || ''} ${verse.text}`.trim());
  return { bible_verses, bible_text: replace.length || !oldText ? lines.join('\n') : oldText };
}

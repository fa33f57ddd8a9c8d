// The background of a passage (`historical_context`): its history, the author's intent and God's.
import { collapseSpaces, isPlainObject, parseJsonLoose, trimmedTextOf } from '../../platform';
import { toPlainSermonText } from './aiRepair';
import { longestText, paragraphizeSermonText } from './paragraphs';

export interface BackgroundEntry {
  title: string;
  ref: string;
  content: string;
  intention: string;
}

export const DEFAULT_BACKGROUND_TITLE = '역사적·문화적 배경';

export function backgroundEntryKind(title: string): 'author' | 'god' | 'background' {
  if (/저자|author/i.test(title)) return 'author';
  return /하나님|구속|god|redempt/i.test(title) ? 'god' : 'background';
}

/** As a whole word: "저자의 의도는 …" begins a sentence. */
const INTENT_LABEL =
  /^(?:(?:기록\s*)?저자의?\s*의도|하나님의?\s*(?:구속사적\s*)?의도|Author(?:'?s|ial)?\s*Intent|God'?s?\s*(?:Redemptive\s*)?Intent)(?!\p{L})\s*[:：–—-]?\s*/gimu;

/** "God's intent is to …" begins one, too. */
const beginsSentence = (label: string, rest: string): boolean => /\w $/.test(label) && /^\p{Ll}/u.test(rest);

export const stripIntentLabel = (text: string): string =>
  text
    .replace(INTENT_LABEL, (label, at: number) => (beginsSentence(label, text.slice(at + label.length)) ? label : ''))
    .trim();

export function isNearSameText(a: string, b: string): boolean {
  const [shorter = '', longer = ''] = [a, b].map(collapseSpaces).sort((x, y) => x.length - y.length);
  if (shorter === longer) return shorter !== '';
  return (
    (shorter.length >= 60 && longer.includes(shorter)) ||
    (shorter.length >= 40 && longer.startsWith(shorter.slice(0, 80)))
  );
}

export function normalizeBackgroundEntry(item: Readonly<Record<string, unknown>>, fallbackRef = ''): BackgroundEntry {
  const first = (...names: string[]) => names.map((name) => trimmedTextOf(item[name])).find(Boolean) ?? '';
  const title = first('title', 'name') || DEFAULT_BACKGROUND_TITLE;
  const authors = first('author_intent', 'authorIntent');
  const gods = first('intention', 'god_intent', 'gods_intent', 'godIntent');
  const application = first('application', 'pastoral_application');
  const kind = backgroundEntryKind(title);

  const standIn = { author: authors || gods, god: gods || authors, background: authors }[kind];
  const content = first('content', 'summary', 'description') || standIn;
  // Kept for an author, too: "저자와 수신자" and "A centurion's authority" are background like any other.
  const others = [gods, application].filter((text) => text && !isNearSameText(text, content));
  const intention = kind === 'background' ? gods || application : (others[0] ?? '');
  return {
    title,
    ref: first('ref') || fallbackRef,
    content: stripIntentLabel(content),
    intention: stripIntentLabel(intention),
  };
}

export function isSameBackgroundEntry(a: BackgroundEntry, b: BackgroundEntry): boolean {
  const kind = backgroundEntryKind(a.title);
  if (kind !== backgroundEntryKind(b.title)) return false;
  if ((a.title === b.title || kind === 'background') && isNearSameText(a.content, b.content)) return true;
  return isNearSameText(a.intention, b.intention) && isNearSameText(a.content.slice(0, 160), b.content.slice(0, 160));
}

export function mergeBackgroundEntries(entries: readonly BackgroundEntry[]): BackgroundEntry[] {
  const kept: BackgroundEntry[] = [];
  const sizeOf = ({ content, intention }: BackgroundEntry) => content.length + intention.length;
  for (const entry of entries) {
    const same = kept.find((each) => isSameBackgroundEntry(each, entry));
    if (!same) {
      kept.push({ ...entry });
      continue;
    }
    const [fuller, other] = sizeOf(entry) > sizeOf(same) ? [entry, same] : [same, entry];
    Object.assign(same, fuller, {
      content: longestText(fuller.content, other.content),
      intention: longestText(fuller.intention, other.intention),
    });
  }
  return kept;
}

export const cleanBackgroundText = (text: unknown): string => paragraphizeSermonText(toPlainSermonText(text));
export const backgroundEntryTitle = (title: unknown): string => toPlainSermonText(title) || DEFAULT_BACKGROUND_TITLE;

/** A note's title in brackets is no reference. */
export function backgroundEntryRef(ref: unknown, fallback: string): string {
  const text = toPlainSermonText(ref);
  return !text || /^\[(?!.*:\d)/.test(text) ? fallback : text;
}

export function normalizeBackgroundEntries(value: unknown, fallbackRef = ''): BackgroundEntry[] {
  const entries = [parseJsonLoose(value)]
    .flat()
    .map((item) => (typeof item === 'string' ? { content: item } : item))
    .filter(isPlainObject)
    .map((item) => normalizeBackgroundEntry(item))
    .map(({ title, ref, content, intention }) => ({
      title: backgroundEntryTitle(title),
      ref: backgroundEntryRef(ref, fallbackRef.trim()),
      content: cleanBackgroundText(content),
      intention: cleanBackgroundText(intention),
    }));
  return mergeBackgroundEntries(entries.filter(({ content, intention }) => content || intention));
}

export const intentionLabel = (
  { intention = '' }: Partial<BackgroundEntry>,
  labels: { pastoralApplication: string; godsIntent: string },
): string =>
  /적용|결단|application|pastoral/i.test(intention.slice(0, 48)) ? labels.pastoralApplication : labels.godsIntent;

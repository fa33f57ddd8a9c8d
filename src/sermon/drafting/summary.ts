/*
 * Makes AI summaries of the open sermon, keeps the latest ones in storage and writes one out as a
 * text file. generateSummary picks the text with summarySource, checks the wished length, asks the
 * AI and puts the answer in front of those already kept. The store holds that row in three parts,
 * `summary`, `before` and `older`, which kept joins and showFirst splits again. A subscription
 * saves the row whenever one of the first two changes. The controller in `running` ties the
 * request to its cancellation.
 */
import { create } from 'zustand';
import { api } from '../../api';
import { sermonDraftingTexts } from '../../i18n';
import {
  announce,
  type Fields,
  fillTextPlaceholders,
  formatDateTime,
  getAppLocale,
  isPlainObject,
  jsonReader,
  listOf,
  pickTexts,
  saveTextFile,
  showAlertDialog,
  storedValue,
  textOf,
  trimmedTextOf,
} from '../../platform';
import { isPreachersOwn, isScaffoldText } from '../documents';
import { buildPlainManuscriptFromFields } from '../documents/mainText';
import { displayReference } from '../open/displayForm';
import { presentSermon } from '../open/openSermon';
import type { Workspace } from '../open/saveQueue';
import { manuscriptBlocks, preachedText } from '../text';
import { showAiError } from './aiJob';

export const SUMMARY_MIN_CHARS = 50;
export const SUMMARY_MAX_CHARS = 20_000;
export const SUMMARY_DEFAULT_CHARS = 800;
export const SUMMARY_LENGTH_PRESETS = [300, 500, 800, 1200, 2000];

/**
 * Spreading counts code points, not UTF-16 units: an emoji made of a surrogate pair counts as 1,
 * where `length` says 2.
 */
export const countCharacters = (text: string): number => [...text.trim()].length;
export const countCharactersNoSpaces = (text: string): number => [...text.replace(/\s/g, '')].length;

/** It stays when another sermon is opened, so it keeps what it was made from. */
export interface Summary {
  text: string;
  title: string;
  reference: string;
  instruction: string;
  targetChars: number;
  withinTolerance: boolean;
  is_cut?: unknown;
}

interface SummaryState {
  isOpen: boolean;
  /**
   * The text of the field as typed; it becomes a number only when a summary is asked for.
   */
  target: string;
  instruction: string;
  summary: Summary | null;
  /** The one before, with what the preacher had corrected in it. */
  before: Summary | null;
  /** Those before that, the newest first. */
  older: readonly Summary[];
  running: AbortController | null;
}

/**
 * Only the text is required. A missing or zero length becomes 800, and a missing `withinTolerance`
 * counts as true.
 */
const readSummary = (value: unknown): Summary | null =>
  isPlainObject(value) && typeof value.text === 'string'
    ? {
        text: value.text,
        title: textOf(value.title),
        reference: textOf(value.reference),
        instruction: textOf(value.instruction),
        targetChars: Number(value.targetChars) || SUMMARY_DEFAULT_CHARS,
        withinTolerance: value.withinTolerance !== false,
        is_cut: value.is_cut,
      }
    : null;

/** They outlive the page: the preacher may have corrected them, and the AI would write others. */
const stored = storedValue<Pick<SummaryState, 'summary' | 'before' | 'older'>>({
  key: 'halvenmoor.sermonSummaries.v1',
  read: jsonReader((value) =>
    isPlainObject(value)
      ? {
          summary: readSummary(value.summary),
          before: readSummary(value.before),
          older: listOf(value.older).flatMap((each) => readSummary(each) ?? []),
        }
      : undefined,
  ),
  // An empty `older` is not written; reading turns its absence back into an empty list.
  write: ({ older, ...last }) => JSON.stringify(older.length ? { ...last, older } : last),
  fallback: { summary: null, before: null, older: [] },
  keepsUnreadable: true,
});

export const useSummary = create<SummaryState>(() => ({
  isOpen: false,
  target: `${SUMMARY_DEFAULT_CHARS}`,
  instruction: '',
  ...stored.get(),
  running: null,
}));
useSummary.subscribe(({ summary, before, older }, last) => {
  // The store also changes when the dialog opens or a request starts, which is no reason to save.
  // `older` is not compared: a change to it alone is not written.
  if (summary === last.summary && before === last.before) return;
  stored.set({ summary, before, older });
  announce('halvenmoor:work-typed');
});

/**
 * Tries three sources in turn: the manuscript if it has words of the preacher's own, then the
 * outline, then the source manuscript. An empty result means there is nothing to summarize, and
 * generateSummary stops on it.
 */
export function summarySource(sermon: Fields | null): string {
  if (!sermon) return '';
  // Verses and the headings of a template alone are nothing to summarize, but a prayer is.
  const written = manuscriptBlocks(sermon).filter(({ section, kind }) => section !== '본문' && kind !== 'section');
  if (written.some(({ kind, text }) => isPreachersOwn({ text, isHeading: kind === 'heading' })))
    return preachedText(sermon) || written.map(({ text }) => text).join('\n\n');
  // An older sermon may have its words in the outline alone.
  const outline = buildPlainManuscriptFromFields({ ...sermon, recommended_hymn: '' });
  // The hymn was emptied above so that it does not count as text. An outline that is still mere
  // scaffold gives way to the source manuscript.
  return isScaffoldText(outline) ? trimmedTextOf(sermon.source_manuscript) : outline;
}

/**
 * The abort comes first: generateSummary sees it on its signal, stays silent and leaves `running`
 * to this function.
 */
export function cancelSummary(): void {
  useSummary.getState().running?.abort();
  useSummary.setState({ running: null });
}

/**
 * Counts the whole row, so with `summary` and `before` filled, `older` holds at most 10.
 */
const MOST_SUMMARIES = 12;
/**
 * Newest first after a generation; the empty places are dropped, so showFirst can fill up from the
 * front.
 */
const kept = ({ summary, before, older }: SummaryState) => [summary, before, ...older].filter((each) => each !== null);
const showFirst = ([summary, before, ...older]: readonly Summary[]): void =>
  useSummary.setState({ summary: summary ?? null, before: before ?? null, older });

/** Back to the summary before, and from the oldest to the newest again. */
export function changeSummaries(): void {
  // A rotation, so nothing is lost: A, B, C becomes B, C, A, then C, A, B, then A, B, C again. A
  // single summary stays where it is.
  const [shown, ...others] = kept(useSummary.getState());
  if (shown) showFirst([...others, shown]);
}

export const openSummaryDialog = (): void => useSummary.setState({ isOpen: true });

export function closeSummaryDialog(): void {
  cancelSummary();
  useSummary.setState({ isOpen: false });
}

export async function generateSummary(workspace: Workspace): Promise<void> {
  const t = pickTexts(sermonDraftingTexts).summary;
  const sermon = presentSermon(workspace);
  const manuscript = summarySource(sermon);
  const targetChars = Math.round(Number(useSummary.getState().target));
  if (!sermon || !manuscript) return showAlertDialog(t.noManuscript);
  // Written as a negation so that NaN fails too: a target of 'abc' compares false on both sides
  // and gets the alert. An empty field becomes 0 and is too small.
  if (!(targetChars >= SUMMARY_MIN_CHARS && targetChars <= SUMMARY_MAX_CHARS))
    return showAlertDialog(fillTextPlaceholders(t.invalidTarget, { min: SUMMARY_MIN_CHARS, max: SUMMARY_MAX_CHARS }));
  // Taken before the request, so the summary names the sermon and the wish it was made from even
  // if either changes while the AI works.
  const about = {
    title: sermon.title.trim(),
    reference: displayReference(sermon, getAppLocale()),
    instruction: useSummary.getState().instruction.trim(),
    targetChars,
  };
  const running = new AbortController();
  useSummary.setState({ running });
  try {
    const request = {
      manuscript,
      targetChars,
      instruction: about.instruction || undefined,
      title: about.title || undefined,
      bibleReference: about.reference || undefined,
    };
    const { data } = await api.summarizeSermon(request, { signal: running.signal });
    // An answer may still arrive after a cancellation. This sends it to the catch, which says
    // nothing about an aborted run.
    running.signal.throwIfAborted();
    // An answer that says nothing about its length counts as within tolerance.
    const summary = {
      ...about,
      text: data.summary,
      withinTolerance: !('withinTolerance' in data) || data.withinTolerance !== false,
      is_cut: 'is_cut' in data && data.is_cut,
    };
    // The row is read after the wait, so corrections typed in the meantime are kept. With 12
    // already there, the last one drops out.
    showFirst([summary, ...kept(useSummary.getState())].slice(0, MOST_SUMMARIES));
  } catch (error) {
    if (!running.signal.aborted) showAiError(error);
  }
  // After a cancellation `running` is already null or belongs to a newer request, which must not
  // be cleared from here.
  if (!running.signal.aborted) useSummary.setState({ running: null });
}

export function summaryFileText({ text, title, reference, instruction, targetChars }: Summary): string {
  const { file, untitled } = pickTexts(sermonDraftingTexts).summary;
  const values = {
    title: title || untitled,
    reference,
    instruction,
    target: targetChars,
    count: countCharacters(text),
    noSpaces: countCharactersNoSpaces(text),
    date: formatDateTime(new Date(), getAppLocale()),
  };
  // Without a reference or an instruction the empty string is filtered out, so no line with a bare
  // label is left.
  const header = [
    file.header,
    file.title,
    reference && file.reference,
    file.target,
    instruction && file.instruction,
    file.created,
  ].filter(Boolean);
  return `${header.map((line) => fillTextPlaceholders(line, values)).join('\n')}\n\n${'-'.repeat(40)}\n\n${text.trim()}\n`;
}

/**
 * The count in the file name is of the trimmed text, the same number that the header of the file
 * gives.
 */
export async function saveSummaryTxt(summary: Summary): Promise<void> {
  const t = pickTexts(sermonDraftingTexts).summary;
  const suggestedFilename = fillTextPlaceholders(t.file.name, {
    title: summary.title || t.untitled,
    count: countCharacters(summary.text),
  });
  await saveTextFile({ text: summaryFileText(summary), suggestedFilename, dialogTitle: t.saveTxt });
}

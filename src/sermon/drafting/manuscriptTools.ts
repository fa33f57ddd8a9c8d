// What the AI does with a manuscript in the analysis workspace. Each result is a new analysed sermon: none overwrites its source.

import { create } from 'zustand';
import { api, type SermonRecord, type SermonSupplement } from '../../api';
import { sermonAnalysisTexts, sermonDraftingTexts } from '../../i18n';
import {
  type Fields,
  fillTextPlaceholders,
  formatDateTime,
  getAppLocale,
  inBackground,
  notify,
  pickTexts,
  showAlertDialog,
  showConfirmDialog,
  storedValue,
  textOf,
  trimmedTextOf,
} from '../../platform';
import { formatReferenceParts, type PassageReference } from '../../scripture/references';
import { detectSermonType, type SermonType } from '../documents';
import { DEFAULT_CATEGORIES, useChoices } from '../open/choices';
import { passageTextOf } from '../open/displayForm';
import { createNewSermonRecord, storeNewSermon } from '../open/lifeCycle';
import { openSermonOf, presentSermon } from '../open/openSermon';
import { STORE_OWNED_FIELDS } from '../open/saveQueue';
import { inOrderOf, readItems } from '../records/readReport';
import { without } from '../records/sermonRow';
import { contentAsText } from '../text';
import { parseNestedJsonObject, readMainPoints } from '../text/jsonFields';
import { passageWithin, titleWithin } from '../transfer/readManuscript';
import { type AiJob, runAiJob, tellUnfinished } from './aiJob';
import { lookUpPassage, saveGenerationSupplement, sermonOfAnswer } from './generation';

/**
 * These texts are stored in records and compared by `isPlainAnalysedManuscript`. If one changes,
 * drafts saved under the old text are no longer recognized by category. The keys must match the
 * sermon types, because `convertManuscript` looks them up that way.
 */
export const REBUILT_CATEGORIES = { 'one-point': '원포인트 재구성', 'multi-point': '대지 재구성' } as const;

/**
 * Keeps the typed text between page loads, exactly as it was entered.
 */
const typedManuscript = storedValue({
  key: 'halvenmoor.analysis.typedManuscript.v1',
  read: (text) => text,
  fallback: '',
});

interface AnalysisInput {
  /** The manuscript that the user has pasted or typed; it counts while no record is open, and outlives the page. */
  text: string;
  /** Its passage. A record has its own. */
  passage: PassageReference | null;
  /**
   * Sent as the framework of the analysis: one sermon type, or 'dual'.
   */
  lens: 'dual' | SermonType;
}

/**
 * Only the text comes back from storage; after a reload the passage is null and the lens is 'dual'
 * again.
 */
export const useAnalysisInput = create<AnalysisInput>(() => ({
  text: typedManuscript.get(),
  passage: null,
  lens: 'dual',
}));

// Changes of passage or lens write nothing. Emptying the text is a change too, so the stored copy
// is emptied with it.
useAnalysisInput.subscribe((now, before) => now.text !== before.text && typedManuscript.set(now.text));

/** What an analysis works on, and what its report names. */
export function analysedSource(sermon: Fields | null) {
  // Given a sermon, the typed text is ignored. The source manuscript comes before the content, so
  // a rebuilt draft is judged by the text it grew out of.
  const { text, passage } = useAnalysisInput.getState();
  const manuscript = sermon
    ? trimmedTextOf(sermon.source_manuscript) || contentAsText(sermon.content).trim()
    : text.trim();
  const picked = passage ? formatReferenceParts(passage) : undefined;
  // The first that is not empty wins: the record's passage, the picked one, then one found in the
  // text. A picked passage therefore also serves a record that has none. The result is undefined
  // rather than an empty string.
  const bibleReference = (sermon && passageTextOf(sermon)) || picked || passageWithin(manuscript) || undefined;
  return { manuscript, bibleReference };
}

/**
 * One sign of a draft is enough to say no: a rebuilt category, an introduction, conclusion or
 * opening prayer, a main point, or one of the two sermon types. `copyOf` relies on this to decide
 * how much of a record may be carried over.
 */
export function isPlainAnalysedManuscript(record: Fields): boolean {
  if (Object.values<string>(REBUILT_CATEGORIES).includes(trimmedTextOf(record.category))) return false;
  const hasParts =
    [record.introduction, record.conclusion, record.opening_prayer].some(trimmedTextOf) ||
    readMainPoints(record).length > 0;
  return !hasParts && record.sermon_type !== 'one-point' && record.sermon_type !== 'multi-point';
}

/** One that has no name is told from the others by its time. */
const titleOf = ({ title }: Fields, manuscript: string): string =>
  trimmedTextOf(title) ||
  titleWithin(manuscript) ||
  fillTextPlaceholders(pickTexts(sermonDraftingTexts).analysisOf, { time: formatDateTime(new Date(), getAppLocale()) });

/**
 * What a piece of work starts from. The sermon and manuscript are taken before the job begins, so
 * opening another record meanwhile doesn't change them.
 */
interface Source {
  sermon: SermonRecord | null;
  manuscript: string;
  bibleReference?: string;
  report: Fields | null;
}

/**
 * Shared frame of analysis, revision and conversion: it finds the manuscript, runs `work` as a job
 * and stores the fields that come back as a new record. When `work` returns null, nothing is
 * stored and the typed text stays.
 */
async function runOnManuscript(
  kind: AiJob['kind'],
  work: (source: Source, signal: AbortSignal) => Promise<Fields | null>,
): Promise<void> {
  const t = pickTexts(sermonDraftingTexts);
  const sermon = presentSermon('analysis');
  const { manuscript, bibleReference } = analysedSource(sermon);
  if (!manuscript) return showAlertDialog(t.alerts.noManuscript);
  await runAiJob({ kind, sermonId: sermon?.id }, async (signal) => {
    const fields = await work(
      { sermon, manuscript, bibleReference, report: parseNestedJsonObject(sermon?.analysis_report) },
      signal,
    );
    // Cancelling during the work must not leave a record behind.
    signal.throwIfAborted();
    if (!fields) return;
    const record = { ...createNewSermonRecord({ sermon_type: null, bible_reference: bibleReference }), ...fields };
    // Set after the merge, so that a title among the returned fields goes before one found in the
    // manuscript.
    record.title = titleOf(record, manuscript);
    // True while the workspace still shows what the job began with. If nothing was open then or
    // now, both ids are undefined and match. It is a function because the answer can change while
    // the job runs.
    const opens = () => openSermonOf('analysis')?.id === sermon?.id;
    await storeNewSermon('analysis', record, { opens });
    // It is the record's now, unless the user went on typing.
    if (!sermon && useAnalysisInput.getState().text.trim() === manuscript)
      useAnalysisInput.setState({ text: '', passage: null });
  });
}

/**
 * Carries over as much of the source as suits the result: only a category for typed text, nearly
 * the whole record for a plain manuscript, and a few fields for a draft.
 */
function copyOf({ sermon }: Source): Fields {
  const category = DEFAULT_CATEGORIES.analysis;
  if (!sermon) return { category };
  if (isPlainAnalysedManuscript(sermon))
    return { ...without(sermon, STORE_OWNED_FIELDS), category: trimmedTextOf(sermon.category) || category };
  // The work is done on the manuscript behind a rebuilt draft: the parts of the draft would cover its result.
  const { title, bible_reference, analysis_report } = sermon;
  return { title, bible_reference, analysis_report, category };
}

/**
 * Passes the source's own sermon, because `lookUpPassage` would otherwise take its default,
 * `presentSermon()`. Verification is not demanded, so the text held in that sermon can stand in.
 * Without a reference no lookup is made.
 */
const bibleTextOf = async ({ bibleReference, sermon }: Source, signal: AbortSignal) =>
  (bibleReference && (await lookUpPassage(bibleReference, signal, { sermon })).text) || undefined;

export const analyzeManuscript = (): Promise<void> =>
  runOnManuscript('analysis', async (source, signal) => {
    const { manuscript, bibleReference, sermon } = source;
    const request = {
      manuscript,
      bibleReference,
      recordId: sermon?.id,
      analysisFramework: useAnalysisInput.getState().lens,
    };
    const { data } = await api.analyzeSermonManuscript(
      { ...request, bibleText: await bibleTextOf(source, signal) },
      { signal },
    );
    // The new values come after the copy, so they replace the old manuscript and the old report.
    return { ...copyOf(source), source_manuscript: manuscript, analysis_report: parseNestedJsonObject(data)?.report };
  });

export async function reviseManuscript({
  actionItems,
  workflowSteps,
}: {
  actionItems?: Fields[];
  workflowSteps?: Fields[];
}): Promise<void> {
  const t = pickTexts(sermonDraftingTexts);
  // One list with entries is enough. The check runs before the job, so an empty choice costs no
  // request.
  if (!actionItems?.length && !workflowSteps?.length) return showAlertDialog(t.alerts.selectItems);
  await runOnManuscript('revision', async (source, signal) => {
    const { manuscript, bibleReference, report, sermon } = source;
    const request = {
      manuscript,
      bibleReference,
      analysisReport: report ?? undefined,
      actionItems,
      workflowSteps,
      recordId: sermon?.id,
    };
    const answer = parseNestedJsonObject((await api.reviseAnalysisSermon(request, { signal })).data);
    const revised = trimmedTextOf(answer?.revised_manuscript);
    // Without a revised text nothing is stored and no success is announced; the same goes for a
    // cancelled job.
    if (!revised || signal.aborted) return null;
    notify({ type: 'success', title: t.revised, message: textOf(answer?.changes_summary).trim() });
    const fields = copyOf(source);
    // Filling the pattern with an empty title yields its bare ending, which shows whether the
    // title was marked before. If the pattern put " (revised)" after the title, "Grace" would
    // become "Grace (revised)", and a second revision would leave that unchanged. This works only
    // while the title comes first in the pattern.
    const title = titleOf(fields, manuscript);
    // Both stand in the list.
    const ownTitle = title.endsWith(fillTextPlaceholders(t.revisionOf, { title: '' }))
      ? title
      : fillTextPlaceholders(t.revisionOf, { title });
    // Both fields get the revised text: `analysedSource` prefers the source manuscript, so the
    // next analysis or revision works on the new wording.
    return { ...fields, title: ownTitle, source_manuscript: revised, content: revised };
  });
}

const openReport = () => parseNestedJsonObject(presentSermon('analysis')?.analysis_report);

/**
 * `applyActionItem` and `filterReportActionItems` both count in this order. A list that passes
 * indexes to them must be sorted the same way, or the wrong item is applied.
 */
const byPriority = (report: Fields | null) => inOrderOf('priority', readItems(report?.priority_action_plan));

/**
 * Sends the whole workflow in one revision, sorted by step.
 */
export const applyRevisionWorkflow = () =>
  reviseManuscript({ workflowSteps: inOrderOf('step', readItems(openReport()?.revision_workflow)) });
export const applyRevisionStep = (step: Fields) => reviseManuscript({ workflowSteps: [step] });
/**
 * `slice` yields at most one item. Of three items, index 1 gives the second, while index 5 gives
 * an empty list, which ends in the alert instead of a request.
 */
export const applyActionItem = (index: number) =>
  reviseManuscript({ actionItems: byPriority(openReport()).slice(index, index + 1) });

/** `indexes` count in the order of priority; without them the report stays whole. */
export const filterReportActionItems = (report: Fields | null, indexes?: readonly number[]): Fields | null =>
  report && indexes
    ? { ...report, priority_action_plan: byPriority(report).filter((_, index) => indexes.includes(index)) }
    : report;

/**
 * Without `indexes` the whole report is used; an empty array is a choice too, and leaves no action
 * items in it.
 */
export function convertManuscript(sermonType: SermonType, indexes?: readonly number[]): Promise<void> {
  // The study lists wait until the draft is stored.
  const onSupplement = (supplement: SermonSupplement) =>
    inBackground('research of a rebuilt draft', () =>
      converting.then(() => saveGenerationSupplement(supplement, 'analysis')),
    );
  const converting = runOnManuscript('conversion', async (source, signal) => {
    const { manuscript, bibleReference } = source;
    // The same filtered report goes into the request and into the draft, so the draft keeps just
    // the action items it was built with.
    const analysisReport = filterReportActionItems(source.report, indexes);
    const category = REBUILT_CATEGORIES[sermonType];
    const request = {
      manuscript,
      sermonType,
      bibleReference,
      analysisReport,
      category,
      includeBibleFullText: true,
      targetMinutes: useChoices.getState().targetMinutes,
    };
    const { data, unfinished } = await api.convertAnalysisSermon(
      { ...request, bibleText: await bibleTextOf(source, signal) },
      { signal, onSupplement },
    );
    if (unfinished) tellUnfinished(unfinished);
    // These fields override the AI's. The category marks the record as a rebuilt draft, and the
    // kept manuscript lets `rebuildAgain` start from the source instead of from the draft.
    return sermonOfAnswer(data, {
      category,
      source_manuscript: manuscript,
      analysis_report: analysisReport,
      status: 'draft',
    });
  });
  return converting;
}

/** Writes a rebuilt draft anew from its source. */
export async function rebuildAgain(): Promise<void> {
  // If no type can be detected, no question is asked and nothing happens. No indexes are passed
  // on, because the draft's stored report was already filtered when it was built.
  const type = detectSermonType(presentSermon('analysis'));
  const message = pickTexts(sermonAnalysisTexts).confirmRebuild;
  const confirmLabel = pickTexts(sermonDraftingTexts).regenerate;
  if (type && (await showConfirmDialog({ message, confirmLabel }))) await convertManuscript(type);
}

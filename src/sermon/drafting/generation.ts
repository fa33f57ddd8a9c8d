/*
 * Turns a Bible passage and the preacher's wishes into a new stored sermon written by the AI. The
 * form and an existing sermon both lead into one entry point, which checks the passage, opens a
 * job with a progress display and hands over to the step that gathers the Bible text, builds the
 * request and stores the answer. Study lists come through a separate callback and are saved only
 * after the sermon they belong to. The passage lookup, the shaping of an answer and the saving of
 * study lists also serve the manuscript tools.
 */
import { referencesAround } from '../../ai';
import { type AiTaskOptions, api, type SermonRecord, type SermonSupplement } from '../../api';
import { sermonDraftingTexts } from '../../i18n';
import { getIllustrationSelection } from '../../library/illustrations';
import {
  attachGenerationTokenUsage,
  coerceJsonObject,
  type Fields,
  findTokenUsage,
  getAppLocale,
  inBackground,
  isPlainObject,
  pickTexts,
  showAlertDialog,
  showConfirmDialog,
  textOf,
  trimmedTextOf,
} from '../../platform';
import { loadPassageTextForAnalysis, type PassageTextRecord } from '../../reader';
import { formatReferenceParts, isNowhereInBible, normalizeSermonReference } from '../../scripture/references';
import { detectSermonType, type SermonType } from '../documents';
import { generationTopic, topicInLanguage, wordsOfTopic } from '../documents/topic';
import { useSection } from '../list/sections';
import { useChoices } from '../open/choices';
import { passageTextOf, pickablePassage, studiedKeyVerses } from '../open/displayForm';
import { createNewSermonRecord, storeNewSermon } from '../open/lifeCycle';
import { withMethodFields } from '../open/methodFields';
import { approvedStudyOf, type MethodResult, methodResultChange } from '../open/methodResults';
import { changeSermon, presentSermon } from '../open/openSermon';
import { withNewStudies } from '../open/studies';
import { cleanSermonRecord } from '../text';
import { readMainPoints } from '../text/jsonFields';
import { runAiJob, tellUnfinished } from './aiJob';
import { reportProgress, showProgress } from './progress';

export interface GenerationOptions {
  bibleReference: string;
  sermonType: SermonType;
  userBrief?: string;
  /**
   * When on, a verified Bible text is required, and the surrounding verses and the verse list go
   * into the request too. Left out, it counts as off.
   */
  groundedGeneration?: boolean;
  /**
   * Missing or empty, it gives way to the category in the current choices.
   */
  category?: string;
  /** The study that the preacher has approved: the sermon is written from it, and keeps it. */
  approval?: MethodResult;
}

/** Among a sermon's events: what the preacher asked for, in their own words. The topic is the model's. */
const DIRECTION = 'preacher_direction';

/** The verses around the passage, from the same Bible. */
async function literaryContextOf(
  reference: string,
  { versionLabel }: PassageTextRecord,
  signal: AbortSignal,
): Promise<string> {
  const passage = pickablePassage(reference);
  const parts: string[] = [];
  for (const name of passage ? referencesAround(passage) : []) {
    const found = await loadPassageTextForAnalysis(name, { signal, language: getAppLocale(), verifiedOnly: true });
    // Neighbouring verses under another version label are skipped silently, so that two
    // translations don't mix in one context. If none is left, the result is an empty string.
    if (found?.versionLabel === versionLabel) parts.push(`${name}\n${found.bible_text}`);
  }
  return parts.join('\n\n');
}

/** The passage from a Bible, else the text that the sermon holds of it. Throws only when it was cancelled. */
export async function lookUpPassage(
  reference: string,
  signal: AbortSignal,
  { verifiedOnly = false, sermon = presentSermon() } = {},
) {
  // A failed lookup becomes undefined and is treated like a passage that was not found. This catch
  // also swallows a cancellation, so the check after it must stay.
  const found = await loadPassageTextForAnalysis(reference, { signal, language: getAppLocale(), verifiedOnly }).catch(
    (error) => console.warn('Selected Bible text lookup failed:', error),
  );
  signal.throwIfAborted();
  // The sermon's own text may stand in only when its passage is exactly `reference`; otherwise the
  // words of another passage would go out under this one. A found text wins even when it is empty,
  // because `??` passes over only null and undefined.
  const isOwn = !verifiedOnly && sermon && passageTextOf(sermon) === reference && trimmedTextOf(sermon.bible_text);
  return { found: found || null, text: found?.bible_text ?? (isOwn || '') };
}

/**
 * Such a passage can't go ahead without its text: `generate` refuses it even when grounding is
 * off, while a passage without several ranges may then continue.
 */
export const hasSeveralRanges = (reference: string): boolean => Boolean(pickablePassage(reference)?.verseRanges);

/** An AI's sermon with every field of a sermon. Should tidying it fail, it is kept as it came. */
export function sermonOfAnswer(answer: unknown, own: Fields): SermonRecord {
  // `own` is spread last, so it overrides the AI's fields, even with undefined. An answer that is
  // not a plain object counts as empty.
  const given: Fields = { ...(isPlainObject(answer) ? answer : {}), ...own };
  const blank = createNewSermonRecord();
  const record = { ...blank, ...given, id: textOf(given.id) || blank.id, content: textOf(given.content).trim() };
  // Usage is read from the raw answer and attached before the tidying, so that the fallback below
  // keeps it as well.
  const usage = findTokenUsage(answer);
  const counted = usage ? attachGenerationTokenUsage(record, usage) : record;
  try {
    const tidy = withMethodFields(cleanSermonRecord(counted), { isAiAnswer: true });
    // Tidied fields lie over the counted ones, so a field that the tidying leaves out keeps its
    // earlier value.
    return { ...counted, ...tidy, core_verses: studiedKeyVerses(tidy.core_verses) };
  } catch (error) {
    console.warn('[Sermon Gen] Client display prep skipped:', error);
    return counted;
  }
}

/** The study lists, which the engine finishes after it has handed over the sermon. */
export const saveGenerationSupplement = (
  { id, bible_reference, generation_token_usage: usage, ...lists }: SermonSupplement,
  workspace: 'management' | 'analysis' = 'management',
) => {
  // Empty lists are left out: of `{ a: [], b: [x] }` only `b` goes on.
  const written = Object.fromEntries(Object.entries(lists).filter(([, list]) => list.length));
  // A function of the current record, so edits made while the research was running are built upon.
  // Usage is likewise added to the events as they are now.
  const change = (now: SermonRecord) => ({
    ...withNewStudies(now, written, bible_reference),
    ...(usage && attachGenerationTokenUsage({ events: now.events }, usage)),
  });
  return changeSermon(id, change, { workspace });
};

/**
 * The request names its fields by method; every method other than 'ostrel' takes the second pair.
 */
const approvalForRequest = ({ method, project, approved }: MethodResult): Fields =>
  method === 'ostrel'
    ? { approvedBigIdea: approved, ostrelProject: project }
    : { approvedPellisand: approved, pellisandProject: project };

/**
 * Undefined values are filtered out because spreading them would erase what the AI's sermon holds
 * there. A null still goes through.
 */
const withStudy = (sermon: SermonRecord, study: MethodResult): SermonRecord => ({
  ...sermon,
  ...Object.fromEntries(Object.entries(methodResultChange(sermon, study)).filter(([, value]) => value !== undefined)),
});

/**
 * A refusal shows an alert and resolves without a sermon; a cancellation or a failed request
 * rejects and is left to the surrounding job.
 */
async function generate(
  { approval, groundedGeneration = false, ...options }: GenerationOptions,
  signal: AbortSignal,
): Promise<void> {
  const { alerts } = pickTexts(sermonDraftingTexts);
  const { sermonType, userBrief = '' } = options;
  // The lookup, the request and the stored sermon all use this normalized form.
  const bibleReference = normalizeSermonReference(options.bibleReference);
  // Read before the first wait, so that later changes in the form don't reach a sermon already
  // under way.
  const { category: chosen, targetMinutes } = useChoices.getState();
  const category = options.category || chosen;
  // No other Bible would have it.
  if (isNowhereInBible(bibleReference)) return void showAlertDialog(alerts.nowhere);
  const { found, text } = await lookUpPassage(bibleReference, signal, { verifiedOnly: groundedGeneration });
  if (!text && (groundedGeneration || hasSeveralRanges(bibleReference)))
    return void showAlertDialog(groundedGeneration ? alerts.unverified : alerts.incompleteRanges);

  // `id` and `categoryLabel` are taken off here and don't go into the request.
  const materials = getIllustrationSelection().map(({ id, categoryLabel, ...material }) => material);
  const request = {
    topic: generationTopic(sermonType, bibleReference, userBrief),
    bibleReference,
    sermonType,
    category,
    targetMinutes,
    bibleText: text || undefined,
    userBrief: userBrief || undefined,
    groundedGeneration,
    includeBibleFullText: true,
    literaryContext: groundedGeneration && found ? await literaryContextOf(bibleReference, found, signal) : '',
    sourceVerses: groundedGeneration ? found?.bible_verses : undefined,
    illustrationMaterials: materials.length ? materials : undefined,
    ...(approval && approvalForRequest(approval)),
  };

  const hearing: AiTaskOptions = {
    signal,
    // A late report from a cancelled job must not move the progress display.
    onProgress: (report) => signal.aborted || reportProgress(report),
    // `writing` is declared further down but read only when a supplement arrives. If the writing
    // rejects, `then` skips the save, so no lists are saved for a sermon that was not stored.
    onSupplement: (supplement) =>
      inBackground('Sermon Gen: background research', () => writing.then(() => saveGenerationSupplement(supplement))),
  };
  // The study lists wait until the sermon is stored.
  const writing: Promise<void> = api.generateSermon(request, hearing).then(async ({ data, unfinished }) => {
    // An answer can still arrive after a cancellation; this stops it before anything is stored.
    signal.throwIfAborted();
    reportProgress({ progress: 100, timelineStep: 6 });
    // With nothing found this is null, and spreading it leaves the answer's own Bible text in
    // place. Otherwise the looked-up text replaces it.
    const passage = found && { bible_text: found.bible_text, bible_verses: found.bible_verses };
    const answered = sermonOfAnswer(data, { bible_reference: bibleReference, ...passage });
    const studied = approval ? withStudy(answered, approval) : answered;
    // The brief is kept even when empty, so that `directionOf` can tell "asked for nothing" from
    // an older sermon with no entry.
    const record: SermonRecord = {
      ...studied,
      events: { ...coerceJsonObject(studied.events), [DIRECTION]: userBrief },
    };
    await storeNewSermon('management', { ...record, category: record.category || category });
    if (unfinished) tellUnfinished(unfinished);
  });
  await writing;
  // Reached only after storing; a failed or cancelled job doesn't switch to the editor.
  useSection.setState({ view: 'editor' });
}

/** The result is always a new sermon. Never rejects. */
export async function generateSermonWith(options: GenerationOptions): Promise<void> {
  const { bibleReference: reference, sermonType, userBrief: direction = '' } = options;
  // Checked before the job starts, so a bad reference brings up neither a job nor a progress
  // display.
  if (!pickablePassage(reference)) return showAlertDialog(pickTexts(sermonDraftingTexts).alerts.selectVersesRequired);
  await runAiJob({ kind: 'generation' }, (signal) => {
    useSection.setState({ section: 'ai', view: 'form' });
    const stop = showProgress({ sermonType, reference, direction }, signal);
    // `finally` ends the progress display after success, failure and cancellation alike.
    return generate(options, signal).finally(stop);
  });
}

export async function generateSermonFromForm(): Promise<void> {
  const { passage, sermonType, aiTopic } = useChoices.getState();
  if (!passage) return showAlertDialog(pickTexts(sermonDraftingTexts).alerts.selectBibleFirst);
  await generateSermonWith({
    bibleReference: formatReferenceParts(passage),
    sermonType,
    userBrief: aiTopic.trim(),
    groundedGeneration: true,
  });
}

/** A rebuilt draft grows out of its manuscript, and may have no passage. */
export const canRegenerateSermon = (sermon: Fields): boolean =>
  (textOf(sermon.content) !== '' || readMainPoints(sermon).length > 0) &&
  (passageTextOf(sermon) !== '' || trimmedTextOf(sermon.source_manuscript) !== '') &&
  (Boolean(sermon.sermon_type) || detectSermonType(sermon) !== null);

/** Older sermons have it in their topic. What stands in the form was meant for another sermon. */
function directionOf({ events, topic }: SermonRecord): string {
  // Tested by type, not by truth: a stored empty string is a valid answer and must not fall
  // through to the topic.
  const direction = coerceJsonObject(events)?.[DIRECTION];
  if (typeof direction === 'string') return direction;
  return wordsOfTopic(textOf(topic)) && topicInLanguage(textOf(topic), getAppLocale());
}

export async function regenerateSermon(): Promise<void> {
  const t = pickTexts(sermonDraftingTexts);
  if (!(await showConfirmDialog({ message: t.confirmRegenerate, confirmLabel: t.regenerate }))) return;
  // Read after the dialog, so it is the sermon open once the user has confirmed.
  const sermon = presentSermon();
  if (!sermon) return;
  const choices = useChoices.getState();
  const bibleReference = passageTextOf(sermon);
  const sermonType = detectSermonType(sermon) ?? choices.sermonType;
  const userBrief = directionOf(sermon);
  // The form is set to what is being generated, since the job switches to the form view. The
  // target length is not among these values and stays as currently chosen.
  useChoices.setState({ passage: pickablePassage(bibleReference), sermonType, aiTopic: userBrief });
  await generateSermonWith({
    bibleReference,
    sermonType,
    userBrief,
    groundedGeneration: true,
    category: trimmedTextOf(sermon.category),
    approval: approvedStudyOf(sermon, sermonType),
  });
}

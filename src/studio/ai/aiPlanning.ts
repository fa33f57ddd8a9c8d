/*
 * Makes slide proposals from the sermon of an open deck and shortens slide texts that are too
 * long, both with the AI. A plan runs from consent through the analysis, and a second request if
 * points are missing, to slides that are stored as a proposal in the deck's AI store; the deck
 * itself is not changed by it. Shortening does change the deck, once an undo copy is prepared.
 * Requests take time, so what was read before a wait is compared or computed again after it.
 * Phase, messages and results all go through the store that aiOf returns.
 */
import { analyzeSermonWithVellicord, planSlidesWithVellicord, shortenSlideTextWithVellicord } from '../../api';
import {
  type AnalysisDeps,
  analyzeSermonForSlides,
  collectShortenTargets,
  collectVerseRefs,
  compactMarker,
  composeDeckDrafts,
  createLocalBibleLoader,
  MAX_HINT_CHARS,
  MAX_STRUCTURE_HINTS,
  type PlanFailure,
  prefetchVerseLookup,
  type SermonAnalysis,
  type SlideSpec,
  shortenSlideTexts,
  templateOrClassic,
} from '../../deck';
import { pptTexts } from '../../i18n';
import { fillTextPlaceholders, pickLocaleText, pickTexts } from '../../platform';
import { sermonLanguage } from '../../sermon';
import { withItem } from '../edit/textSlots';
import { buildDeckFromSpecs } from '../fromSermon/deckFromSpecs';
import { manuscriptHash } from '../fromSermon/freshSlides';
import { builderInputOf } from '../fromSermon/sermonParts';
import { typingEnds } from '../session/elementCommands';
import { changeDeck } from '../session/openDeck';
import { contextOf, viewOf } from '../session/scenes';
import type { OpenDeck } from '../session/studioState';
import { type AiPhase, aiOf, tellInAi, useAiAccount } from './aiState';
import { buildTieredSlideSpecs } from './analysisSlides';
import { hasConsent } from './consent';
import { slidesWithLongTexts } from './longTexts';
import { buildPlanInput, type StudioPlanInput } from './planInput';
import { checkPointCoverage } from './pointCoverage';
import { prepareUndoSlot } from './undoCopy';

export { generateBackgrounds } from './backgrounds';

/**
 * Reads the deck at the moment of the call, so redoProposal follows a change of the included
 * parts.
 */
const planInputOf = (open: OpenDeck) => {
  const { sermon, deck } = open.getState();
  return buildPlanInput(builderInputOf(sermon, deck.settings.include));
};

/**
 * Only the stage 'retrying' is shown under its own name. Every other stage shows the phase the
 * caller passed, so a coverage request reads 'coverageRetry' until it has to be repeated.
 */
const showingPhase =
  (open: OpenDeck, phase: AiPhase) =>
  ({ stage }: { stage: string }) =>
    aiOf(open).setState({ phase: stage === 'retrying' ? stage : phase });

const tellFailure = (open: OpenDeck, { reason, message, messageEn }: PlanFailure) =>
  tellInAi(open, pickLocaleText(message, messageEn), reason === 'cancelled' ? 'info' : 'warn');

async function slidesOfAnalysis(
  open: OpenDeck,
  analysis: SermonAnalysis,
  input: StudioPlanInput,
): Promise<SlideSpec[]> {
  // The verses are loaded beforehand because the building of specs is synchronous and can't wait
  // for a lookup.
  const lookupVerses = await prefetchVerseLookup(collectVerseRefs(analysis), createLocalBibleLoader(input.locale));
  const { preferredLayouts } = templateOrClassic(open.getState().deck.settings.templateId).style;
  const specs = buildTieredSlideSpecs(analysis, {
    ...input,
    lookupVerses,
    preferredLayouts,
    density: useAiAccount.getState().density,
  });
  // The density was read from the account store just above, not from the analysis, which is why
  // one analysis can give a longer or shorter deck without a new request.
  return buildDeckFromSpecs(specs, contextOf(open.getState()), { idPrefix: 'ai' }).slides;
}

const PLANNER: AnalysisDeps = {
  analyze: analyzeSermonWithVellicord,
  planSlides: planSlidesWithVellicord,
  // startPlan has already waited for the user's consent before this planner is used.
  hasConsent: () => true,
  // When the AI fails the deck stays as it is, so the slides of the rules aren't needed.
  fallback: () => [],
};

/** Asks a second time, naming them, when points of the outline are missing. */
async function analyzeAllPoints(
  open: OpenDeck,
  input: StudioPlanInput,
  options: { signal: AbortSignal; force?: boolean },
) {
  const planner = { ...PLANNER, loadVerses: createLocalBibleLoader(input.locale) };
  const first = await analyzeSermonForSlides(input, planner, {
    ...options,
    onProgress: showingPhase(open, 'planning'),
  });
  // Only an analysis lists points that can be compared with the outline, so other answers report
  // nothing as missing.
  if (first.source !== 'analysis') return { answer: first, missing: [] };
  const { structureHint: structure = [], sermonType } = input;
  const coverageOf = (analysis: SermonAnalysis) =>
    checkPointCoverage(analysis, { structure, manuscript: input.paragraphs.join('\n'), sermonType });
  const { missing, source } = coverageOf(first.analysis);
  // A cached answer is taken with its gaps and causes no second request.
  if (missing.length && source === 'saved' && !first.cached && !options.signal.aborted) {
    // The cut keeps the demand within the length of one hint; with many long points the last names
    // can fall off.
    const demand = `반드시 다음 대지를 모두 포함: ${missing.join(', ')}`.slice(0, MAX_HINT_CHARS);
    // One outline line gives up its place, so that with the demand at the end the list stays
    // within its limit.
    const structureHint = [...structure.slice(0, MAX_STRUCTURE_HINTS - 1), demand];
    const second = await analyzeSermonForSlides({ ...input, structureHint }, planner, {
      ...options,
      onProgress: showingPhase(open, 'coverageRetry'),
    });
    // The second answer is measured against the original outline, without the added demand. If it
    // isn't an analysis, it counts as no better than the first.
    const stillMissing = second.source === 'analysis' ? coverageOf(second.analysis).missing : missing;
    // A tie keeps the first answer: with two points missing, a second answer that lacks one
    // replaces it, and one that lacks two doesn't.
    if (stillMissing.length < missing.length) return { answer: second, missing: stillMissing };
  }
  return { answer: first, missing };
}

export async function startPlan(open: OpenDeck, options: { signal: AbortSignal; force?: boolean }): Promise<void> {
  const t = pickTexts(pptTexts).ai;
  const ai = aiOf(open);
  // The old proposal goes before consent is asked, so it is gone even when the user declines.
  ai.setState({ status: null, proposal: null, missingPoints: [] });
  if (!(await hasConsent(options.signal))) return tellInAi(open, t.planDeclined);
  // Both are taken before the request. The hash stored below thus describes the manuscript that
  // was sent, even if the user edits it during the wait.
  const [input, sermon] = [planInputOf(open), open.getState().sermon];
  const { answer, missing } = await analyzeAllPoints(open, input, options);
  if (answer.source === 'rule') {
    const { reason, code, message, messageEn } = answer.result;
    // These reasons concern the account rather than this deck, so they go to the shared store and
    // stay until the session changes.
    if (reason === 'unsupported' || code === 'AI_SLIDES_DISABLED' || code === 'AI_ROUTING_NOT_CONFIGURED')
      useAiAccount.setState({ planUnavailable: pickLocaleText(message, messageEn) });
    else tellFailure(open, answer.result);
    return;
  }
  const { model, cached } = answer.source === 'plan' ? answer.result : answer;
  // Only an analysis can be laid out again. After a direct plan this stays undefined, and
  // redoProposal leaves the slides alone.
  const from = answer.source === 'analysis' ? answer : undefined;
  const slides =
    answer.source === 'analysis'
      ? await slidesOfAnalysis(open, answer.analysis, input)
      : buildDeckFromSpecs(answer.result.specs, contextOf(open.getState()), {
          idPrefix: 'ai',
          backgrounds: answer.result.backgrounds,
        }).slides;
  if (!slides.length) return tellInAi(open, t.notComposed, 'warn');
  ai.setState({
    proposal: { slides, model, cached, from, manuscriptHash: manuscriptHash(sermon) },
    analysisInfo: from?.analysis ?? null,
    missingPoints: missing,
  });
  tellInAi(open, cached ? t.readyFromCache : t.ready);
}

/** With the density that is chosen now. */
export async function redoProposal(open: OpenDeck): Promise<void> {
  const ai = aiOf(open);
  const from = ai.getState().proposal?.from;
  const slides = from ? await slidesOfAnalysis(open, from.analysis, planInputOf(open)) : [];
  const { proposal } = ai.getState();
  // During the wait a new plan may have cleared or replaced the proposal. The comparison by
  // identity drops slides made from an older analysis, and an empty result keeps the present ones.
  if (proposal && proposal.from === from && slides.length) ai.setState({ proposal: { ...proposal, slides } });
}

/** Only where a text still reads as it was sent: the user may have gone on editing. */
export function withShortenedTexts(
  now: readonly SlideSpec[],
  sent: readonly SlideSpec[],
  answered: readonly SlideSpec[],
) {
  let count = 0;
  const targets = collectShortenTargets(sent);
  const slides = now.map((slide) => {
    let { content } = slide;
    const shorter = answered.find(({ id }) => id === slide.id)?.content;
    for (const { item, text } of targets.filter(({ draftId }) => draftId === slide.id)) {
      // The answer has the order of the slides as sent, so the index comes from the sent item,
      // while the place to write is searched by text in the slide as it is now.
      const short = item === 'heading' ? shorter?.heading : shorter?.items[item]?.text;
      // The search runs on the content already changed. Of two equal texts the first target
      // replaces the first one, and the second target then finds the other.
      const at = content.items.findIndex((each) => each.text === text);
      if (!short || short === text || (item === 'heading' ? content.heading !== text : at < 0)) continue;
      content = item === 'heading' ? { ...content, heading: short } : withItem(content, at, { text: short });
      count++;
    }
    // A slide without a change is returned as the same object, so it isn't marked as edited.
    return content === slide.content
      ? slide
      : { ...slide, content, edited: true, qa: compactMarker(slide.qa?.compact) };
  });
  return { slides, count };
}

export async function shortenText(open: OpenDeck, signal: AbortSignal): Promise<void> {
  const t = pickTexts(pptTexts).ai;
  aiOf(open).setState({ status: null });
  if (!(await hasConsent(signal))) return tellInAi(open, t.shortenDeclined);
  const sent = slidesWithLongTexts(viewOf(open.getState()).shown);
  const result = await shortenSlideTexts(
    sent,
    { shorten: shortenSlideTextWithVellicord },
    {
      locale: sermonLanguage(open.getState().sermon),
      hasConsent: true,
      signal,
      onProgress: showingPhase(open, 'shortening'),
    },
  );
  if (!result.ok) return tellFailure(open, result);
  // A function, because it runs twice: first to see whether anything applies, then again after the
  // waits, when the deck may have changed.
  const shortened = () => withShortenedTexts(open.getState().deck.slides, sent, result.drafts);
  // Checked before the undo slot is prepared, so a run without effect leaves the older undo copy
  // in place.
  if (!shortened().count) return tellInAi(open, t.nothingShortened);
  await typingEnds(open);
  // Typing also ends when the deck is left, and then the older undo copy is still needed.
  if (signal.aborted || !(await prepareUndoSlot(open))) return;
  const { slides, count } = shortened();
  // Only the shortened ones look for a layout anew: the user may have arranged the others.
  changeDeck(open, (deck) => ({ ...deck, slides: composeDeckDrafts(slides, contextOf(open.getState()), deck.slides) }));
  tellInAi(open, fillTextPlaceholders(t.shortened, { count }));
}

// Every slide that the AI's analysis of a sermon could fill, in the order of the sermon.
import {
  type AnalysisPoint,
  assignSpeakerNotes,
  type DraftOptions,
  iconForTopic,
  type LayoutId,
  layoutCandidatesForIntent,
  present,
  type SermonAnalysis,
  type SlideContent,
  type SlideIntent,
  type SlideItem,
  type SourceKind,
  unlessEmpty,
  verseLinesInRange,
} from '../../deck';
import { pptTexts } from '../../i18n';
import { MOST_POINTS_COUNTED, type SlideSpecSeed } from '../fromSermon/deckFromSpecs';
import { type Density, keptEntries, type TieredSpecEntry } from './density';
import { normalizeForCompare, numberItems, sameNormalizedText as same } from './numberCallouts';
import { findClosingPrayer, groupVerseLines, pointVerse } from './sermonTexts';

/**
 * What the slides need besides the analysis. The density and the preferred layouts come from the
 * user's choices, so the same analysis can be built again with other values.
 */
export interface AnalysisSlideContext extends DraftOptions {
  locale: 'ko' | 'en';
  title: string;
  density: Density;
  targetMinutes?: number;
  prayer?: string;
  preferredLayouts?: readonly LayoutId[];
}

/**
 * The divider is held as the object itself, so that buildTieredSlideSpecs can ask whether this
 * very slide was kept.
 */
type Entry = TieredSpecEntry & {
  /** The heading that is enough after its divider. */ after?: { divider: Entry; heading: string };
};
/**
 * Notes can't be passed in: they start empty and are assigned at the end, when it is known which
 * slides are shown.
 */
type Says = Omit<SlideContent, 'notes'> & Pick<SlideSpecSeed, 'layoutHint'> & Partial<Pick<Entry, 'source' | 'filler'>>;

/**
 * Splits what steers the selection (tier, source, filler) from what ends up on the slide. The
 * source kind matters later too, as it decides which of the user's include settings can hide the
 * slide.
 */
const entry = (
  tier: Entry['tier'],
  intent: SlideIntent,
  sourceKind: SourceKind,
  { source = [], filler, layoutHint, ...content }: Says,
): Entry => ({
  tier,
  source,
  filler,
  spec: present({ intent, sourceKind, layoutHint, content: present({ ...content, notes: '' }) }),
});

const item = (text: string, more?: Partial<SlideItem>): SlideItem => present({ label: '', text, ...more });
/**
 * A keyword of more than 12 characters is no short form, and callers then get undefined.
 */
const shortOf = ({ keyword }: AnalysisPoint) => (keyword && keyword.length <= 12 ? keyword : undefined);
/**
 * The first half takes the odd one: seven items become four and three.
 */
const inHalves = <Item>(list: Item[]) => [
  list.slice(0, Math.ceil(list.length / 2)),
  list.slice(Math.ceil(list.length / 2)),
];

/**
 * Anchored at both ends, so "적용" alone is generic while a longer title that merely contains it is
 * kept.
 */
const GENERIC_TITLE =
  /^(?:문제 ?제기|도입|본문 ?(?:관찰|설명)|(?:중심 ?|하나의 ?)?진리|증거|(?:증거 ?[와과·및,] ?)?예화|적용|결론|hook|problem|observation|explanation|truth|evidence|illustration|application|conclusion)$/i;
/**
 * Verb endings of older Bible Korean. They count only before a space, a closing mark or the end of
 * the text, not in the middle of a word.
 */
const OLD_ENDING =
  /(?:옵소서|니이다|나이다|리이다|하노라|지어다|리로다|이로다|도다|거늘|이니라|하니라|하리라|할지니라)(?:[\s.,!?"'”’」』)\]]|$)/;
/**
 * From the seventh point on, pointEntries falls back to a figure such as "7.".
 */
const KOREAN_ORDINALS = ['첫째', '둘째', '셋째', '넷째', '다섯째', '여섯째'];
/**
 * A preferred layout is used as a hint only if it belongs to the family of the intent.
 */
const PREFERRED_LAYOUT_FAMILIES = {
  pillars: ['pointPillars', 'iconGrid'],
  flow: ['flowArrows', 'stepsChevron', 'timelineLine'],
  recap: ['recapNumbers', 'iconGrid'],
};
/** What a stored deck keeps of them. */
const MOST_POINTS_ON_COVER = 5;

/** Guessed icons only when every point gets one of its own. */
function pointItems(points: readonly AnalysisPoint[]): SlideItem[] {
  const guessed = points.map(
    ({ icon, title, keyword, oneLine }) => icon ?? iconForTopic(`${title} ${keyword}`) ?? iconForTopic(oneLine),
  );
  // A point without a guess or with a repeated one makes the set too small: guesses A, A, B give
  // two for three points, and then only icons from the analysis are used.
  const areDistinct = new Set(guessed.filter(Boolean)).size === points.length;
  return points.map(({ oneLine, title, icon }, at) =>
    item(oneLine, { label: title, icon: areDistinct ? guessed[at] : icon }),
  );
}

/** "8절" and "vv. 40-41" are verses of the sermon's own chapter, and "2:8" one of its book, where it has only one. */
const withChapter = (verseRef: string, reference: string): string => {
  // Everything before the chapter, with its space: "요한복음 3:16-18" gives "요한복음 ". A reference to
  // two passages doesn't match and gives an empty book.
  const [, book = ''] = /^(\d?\D+(?:\d서\s)?)\d[\d\s:,~–-]*[장편]?$/.exec(reference) ?? [];
  if (/^\d+:\d/.test(verseRef)) return book + verseRef;
  // The Korean form fills the first group and the English one the second; the default brings both
  // into one variable.
  const [, korean, verses = korean] = /^(?:([\d\s,~–-]+)절|(?:vv?\.?|verses?)\s*([\d\s,~–-]+))$/i.exec(verseRef) ?? [];
  // Allows at most one colon after the chapter. "요한복음 3:16-18" gives "요한복음 3", so "17절" becomes
  // "요한복음 3:17", while "3:35-4:2" gives nothing and the verse stays as it is.
  const [chapter] = /^[^:;,~–-]*\d(?=\s*(?::[^:]*|[장편])?$)/.exec(reference) ?? [];
  return verses && chapter ? `${chapter}:${verses.trim()}` : verseRef;
};

/**
 * Prepares once what the builders of entries share: repaired points, verse lookup, filtered quotes
 * and the two helpers for common slides.
 */
function readAnalysis(analysis: SermonAnalysis, context: AnalysisSlideContext) {
  const { bigIdea, bigIdeaShort } = analysis;
  // Verses loaded beforehand come first, then the lines of the sermon's own passage, and an empty
  // list if neither has them.
  const versesOf = (ref: string) =>
    context.lookupVerses?.(ref) ?? verseLinesInRange(ref, context.reference, context.bibleLines) ?? [];
  // A generic title gives way to the keyword unless that is generic too. The repaired titles are
  // the ones used in covers, dividers and recaps.
  const points = analysis.points.map((point) => ({
    ...point,
    ...(GENERIC_TITLE.test(point.title.trim()) &&
      point.keyword &&
      !GENERIC_TITLE.test(point.keyword) && { title: point.keyword }),
    verseRef: withChapter(point.verseRef, context.reference),
  }));
  // Verse numbers at the start are removed, since a quote in the manuscript would not repeat them.
  const scripture = [
    context.bibleLines,
    ...[...analysis.keyVerseRefs, ...points.map(({ verseRef }) => verseRef)].filter(Boolean).map(versesOf),
  ]
    .flat()
    .map((line) => normalizeForCompare(line.replace(/^\d+\s*/, '')));
  // A text counts as scripture when any 12 characters in a row occur in a verse, so a partial
  // quotation is caught too. For 14 characters the starts 0, 1 and 2 are tried; a shorter text
  // than 12 never matches.
  const isScripture = (text: string) =>
    [...text].some(
      (_, at) => at + 12 <= text.length && scripture.some((verse) => verse.includes(text.slice(at, at + 12))),
    );
  // A big idea of more than 80 characters is too long for a slide, and the short one then takes
  // its place.
  const whole = bigIdea.trim() && bigIdea.length <= 80 ? bigIdea : '';
  // Only words that really occur in the given texts, and at most four.
  const emphasisOf = (...texts: string[]) =>
    unlessEmpty(analysis.emphasis.filter((word) => texts.join(' ').includes(word)).slice(0, 4));
  return {
    // It may hold a big idea of the sermon's own.
    ...context,
    ...analysis,
    points,
    versesOf,
    emphasisOf,
    t: pptTexts(context.locale).analysis,
    multi: analysis.sermonType === 'multi-point' || analysis.sermonType === 'topical',
    lead: whole || bigIdeaShort,
    // The cover says the short one already.
    ideas: whole && same(context.title, bigIdeaShort) ? [whole] : [...new Set([bigIdeaShort, whole])].filter(Boolean),
    quotes: analysis.quotes.filter(
      ({ text }) => text && !OLD_ENDING.test(text) && !isScripture(normalizeForCompare(text)),
    ),
    statement: (heading: string, text: string) =>
      entry(0, 'bigIdea', 'outline', { heading, items: [item(text)], emphasis: emphasisOf(text) }),
    // The hint is the first preferred layout that fits both the intent and the number of items. If
    // none does, no layout is suggested.
    listed: (tier: 0 | 1, intent: keyof typeof PREFERRED_LAYOUT_FAMILIES, heading: string, items: SlideItem[]) =>
      entry(tier, intent, intent === 'recap' ? 'conclusion' : 'outline', {
        heading,
        items,
        layoutHint: context.preferredLayouts?.find(
          (id) =>
            PREFERRED_LAYOUT_FAMILIES[intent].includes(id) &&
            layoutCandidatesForIntent(intent, items.length).includes(id),
        ),
      }),
  };
}
type Reading = ReturnType<typeof readAnalysis>;

function readingEntries({
  t,
  title,
  bigIdeaShort,
  reference,
  bibleLines,
  multi,
  density,
  points,
  lead,
}: Reading): Entry[] {
  // An overlong title is cut to 80 characters, and a point without a title can't be listed on the
  // cover.
  const covered = points
    .map((point) => ({ word: shortOf(point) ?? '', title: point.title.trim().slice(0, 80) }))
    .filter(({ title }) => title);
  // With one point, or with more than five, the cover gets no list, because a stored deck wouldn't
  // keep them all.
  const cover =
    multi && lead.trim() && covered.length >= 2 && covered.length <= MOST_POINTS_ON_COVER
      ? { lead: lead.trim(), points: covered }
      : undefined;
  const groups = reference ? groupVerseLines(bibleLines) : [];
  // A one-point sermon in a short deck has no limit, as the detailed density has none. With a
  // limit of two and five groups, the second slide is marked as continued.
  const allowed = density === 'normal' ? 2 : density === 'short' && multi ? 1 : Infinity;
  return [
    entry(0, 'title', 'title', { heading: title || bigIdeaShort, items: reference ? [item(reference)] : [], cover }),
    ...groups.slice(0, allowed).map((pieces, at) =>
      entry(0, 'verse', 'verse', {
        heading: reference,
        items: pieces.map((piece) => item(piece)),
        reference: at === allowed - 1 && groups.length > allowed ? t.continued + reference : reference,
      }),
    ),
  ];
}

/**
 * A sermon of several points starts with its idea. With a single point the question leads, and the
 * idea opens only if there is no question, since closingEntries states it anyway.
 */
function openingEntries(reading: Reading): Entry[] {
  const { t, multi, points, ideas, centralQuestion, listed } = reading;
  const idea = entry(0, 'bigIdea', 'outline', {
    heading: t.topic,
    items: ideas.map((text) => item(text)),
    emphasis: reading.emphasisOf(reading.bigIdea, reading.bigIdeaShort),
  });
  const question = centralQuestion
    ? [
        entry(multi ? 1 : 0, 'question', 'outline', {
          heading: t.question,
          items: [item(centralQuestion), item(t.seek)],
        }),
      ]
    : [];
  const numbers = numberItems(reading);
  const stat = numbers.length
    ? [entry(1, 'number', 'outline', { heading: t.stat, items: numbers, layoutHint: 'statCallout' })]
    : [];
  if (!multi)
    return [
      question[0] ?? idea,
      ...stat,
      ...(points.length >= 3 ? [listed(0, 'flow', t.flow, pointItems(points.slice(0, 6)))] : []),
    ];
  // One point needs no row of pillars, and more than six are spread over two slides: seven become
  // four and three.
  const runs = points.length < 2 ? [] : points.length > 6 ? inHalves(points) : [points];
  return [
    idea,
    ...question,
    ...stat,
    ...runs.map((run) =>
      listed(
        0,
        'pillars',
        t.points,
        pointItems(run).map((each, at) => item(each.text, { ...each, short: shortOf(run[at]!) })),
      ),
    ),
  ];
}

/**
 * Gives the slides of one point in speaking order. In a sermon of several points the detail is
 * essential and the divider optional; with a single point there is no divider and the detail
 * itself is optional.
 */
function pointEntries(reading: Reading, point: AnalysisPoint, at: number): Entry[] {
  const { t, multi, locale, density, paragraphs } = reading;
  const { title, keyword, oneLine, verseRef, application, explain, illustration, source } = point;
  const ordinal = (locale === 'ko' && KOREAN_ORDINALS[at]) || `${at + 1}.`;
  const label = locale === 'ko' ? `${ordinal} ${t.points}` : `Point ${at + 1}`;
  const divider = entry(1, 'divider', 'outline', {
    heading: title,
    items: [item('', { label, value: `${at + 1}/${reading.points.length}`, short: shortOf(point) })],
    source,
  });
  // This heading stands on its own, with ordinal and title. The shorter one is put in later, if
  // the divider is really shown.
  const detail = entry(multi ? 0 : 1, 'pointDetail', 'body', {
    heading: multi ? [ordinal, title].join(ordinal.endsWith('.') ? ' ' : ' · ') : title,
    items: [
      item(oneLine, { value: 'key' }),
      ...(verseRef && density !== 'short'
        ? [{ ...pointVerse(verseRef, reading.versesOf(verseRef)), value: 'verse' }]
        : []),
      ...(application ? [item(application, { label: t.apply, value: 'apply' })] : []),
    ],
    emphasis: reading.emphasisOf(oneLine),
    reference: verseRef || undefined,
    source,
  });
  const filler = (tier: 1 | 2, name: string, text: string) =>
    text
      ? [entry(tier, 'statement', 'body', { heading: `${title} · ${name}`, items: [item(text)], source, filler: true })]
      : [];
  // A quote belongs to the point when it stands word for word in one of the point's source
  // paragraphs, which are numbered from one. It then takes the place of the illustration.
  const quote = reading.quotes.find(({ text }) => source.some((number) => paragraphs[number - 1]?.includes(text)));
  return [
    ...(multi
      ? [
          divider,
          {
            ...detail,
            after: { divider, heading: keyword && !same(keyword, title) ? `${label} · ${keyword}` : label },
          },
        ]
      : [detail]),
    ...filler(1, t.explain, explain),
    ...(quote
      ? [entry(2, 'quote', 'body', { heading: t.illustration, items: [quote], source })]
      : filler(2, t.illustration, illustration)),
  ];
}

function closingEntries({
  t,
  multi,
  points,
  contrast,
  actions,
  decisionCall,
  statement,
  listed,
  ...reading
}: Reading): Entry[] {
  // Also accepts the full-width question mark and spaces after it.
  const asks = (text: string) => /[?？]\s*$/.test(text);
  // The central question is left out because it may have a slide of its own. A pair whose label
  // asks and whose text answers is kept as it is; otherwise the text becomes the question and has
  // no answer.
  const questions = reading.questions
    .filter(({ text }) => !same(text, reading.centralQuestion))
    .map(({ label, text }) =>
      asks(label) && text.trim() && !asks(text) ? { label, text } : { label: text, text: '' },
    );
  // The label is the keyword, with the title below it. Where both say the same, the one-line
  // summary takes the title's place.
  const recap = points.map(({ keyword, title, oneLine }) =>
    item(keyword && !same(keyword, title) ? title : oneLine, { label: keyword || title }),
  );
  // Up to five points fit on one slide. Six become three and three in a sermon of several points,
  // and no recap at all in one with a single point.
  const recaps = recap.length < 2 ? [] : recap.length <= 5 ? [recap] : multi ? inHalves(recap) : [];
  const prayer = findClosingPrayer(reading.paragraphs, reading.prayer);
  // Slides that don't apply are false and are filtered out at the end. The conditions must give
  // real booleans, as an empty string would pass that filter.
  return [
    contrast.length === 2 && entry(1, 'contrast', 'body', { heading: '', items: contrast }),
    questions.length > 0 && entry(1, 'qa', 'body', { heading: '', items: questions }),
    ...recaps.map((items) => listed(multi ? 1 : 0, 'recap', t.recap, items)),
    !multi && statement(t.truth, reading.ideas[0] ?? ''),
    actions.length > 1 &&
      entry(0, 'checklist', 'conclusion', { heading: t.apply, items: actions.slice(0, 6).map((text) => item(text)) }),
    actions.length === 1 && statement(t.apply, actions[0]!),
    !!decisionCall &&
      !same(decisionCall, reading.bigIdea) &&
      !same(decisionCall, reading.bigIdeaShort) &&
      statement(t.decide, decisionCall),
    !!prayer && entry(1, 'prayer', 'conclusion', { heading: '', items: [item(prayer.text)], source: prayer.source }),
  ].filter((each) => each !== false);
}

/**
 * Builds every possible slide first and then selects, so the order of the sermon is kept whatever
 * is dropped.
 */
export function buildTieredSlideSpecs(analysis: SermonAnalysis, context: AnalysisSlideContext): SlideSpecSeed[] {
  const reading = readAnalysis(analysis, context);
  const { multi, points, include } = reading;
  const entries = [
    ...readingEntries(reading),
    ...openingEntries(reading),
    ...points.flatMap((point, at) => pointEntries(reading, point, at)),
    ...closingEntries(reading),
  ];
  const kept = keptEntries(entries, { ...reading, pointCount: points.length });
  // Source kinds and include settings share their names except for 'verse', which is called
  // 'verses' there.
  const shown = entries.filter(
    (each) => kept.has(each) && include[each.spec.sourceKind === 'verse' ? 'verses' : each.spec.sourceKind],
  );
  // Any other type of sermon counts as one point. A total of zero, or one above the limit, is not
  // written to the slides.
  const pointTotal = multi ? points.length : 1;
  for (const { spec, after } of shown) {
    // Checked against the slides that are shown, not merely kept: if the outline is excluded, the
    // detail must still name its point in full.
    if (after && shown.includes(after.divider)) spec.content.heading = after.heading;
    if (pointTotal >= 1 && pointTotal <= MOST_POINTS_COUNTED) spec.content.pointTotal = pointTotal;
  }
  // Comes after the selection, so that the paragraphs are spread only over slides that are shown.
  assignSpeakerNotes(shown, context.paragraphs);
  return shown.map(({ spec }) => spec);
}

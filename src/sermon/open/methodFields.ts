// The fields of the two preaching methods, kept in a sermon's `events`. Each edit is a function from a record to a change.
import { type Fields, textOf, toStringList, trimmedTextOf } from '../../platform';
import { buildSermonMainText, detectSermonType, pickSermonExportFields } from '../documents';
import {
  type BigIdeaProject,
  fillIntroConclusionFromManuscript,
  normalizeBigIdeaPoint,
  normalizeBigIdeaProject,
  normalizePericopePoint,
  normalizePericopeProject,
  type OutlineOrigin,
  type PericopeProject,
  pericopeFrameText,
  splitPericopePoints,
} from '../outline';
import { withoutFrameNumerals } from '../text';
import { EMPTY_MAIN_POINT, parseNestedJsonObject, readEvents, readMainPoints } from '../text/jsonFields';

const BIG_IDEA_TEXTS = [
  'text_one_sentence_summary',
  'author_intent',
  'central_question',
  'big_idea_subject',
  'big_idea_complement',
  'big_idea',
  'audience_application',
];
const PERICOPE_TEXTS = [
  'pericopal_theology',
  'pericope_demand',
  'sermon_core_question',
  'transformation_goal',
  'christiform_transformation',
  'post_sermon_action',
];

/** Each holds the same value under a newer and an older name. */
const SYNONYMS = ['', '_subject', '_complement'].map((end) => [`theological_intent${end}`, `thrust${end}`] as const);

/** Of the first source that has it: a text that was emptied there isn't taken from an older one. */
function firstText(names: readonly string[], sources: readonly Fields[]): string {
  const source = sources.find((fields) => names.some((name) => fields[name] != null)) ?? {};
  return names.map((name) => textOf(source[name])).find(Boolean) ?? '';
}

const bigIdeaFrom = (...sources: Fields[]): Fields => ({
  ...Object.fromEntries(BIG_IDEA_TEXTS.map((name) => [name, firstText([name], sources)])),
  main_points: toStringList(sources.map(({ main_points }) => main_points).find(Array.isArray)) ?? [],
});

const pericopeFrom = (...sources: Fields[]): Fields =>
  Object.fromEntries([
    ...PERICOPE_TEXTS.map((name) => [name, firstText([name], sources)]),
    ...SYNONYMS.flatMap((pair) => pair.map((name) => [name, firstText(pair, sources)])),
  ]);

const inEvents = (sermon: Fields, key: string) => parseNestedJsonObject(readEvents(sermon)[key]);

export const withEvents = (sermon: Fields, keys: Fields): Fields => ({
  events: { ...readEvents(sermon), ...keys },
});

/** Earlier releases kept them at the top of the record. */
export const readBigIdeaFields = (sermon: Fields): Fields => inEvents(sermon, 'ostrel') ?? bigIdeaFrom(sermon);

export function readPericopeFields(sermon: Fields): Fields {
  const kept = inEvents(sermon, 'pellisand');
  return { ...kept, ...pericopeFrom(kept ?? sermon) };
}

export function readBigIdeaProject(sermon: Fields): BigIdeaProject | null {
  const project = inEvents(sermon, 'ostrel_project');
  return project && normalizeBigIdeaProject(project);
}

export function readPericopeProject(sermon: Fields): PericopeProject | null {
  const project = inEvents(sermon, 'pellisand_project');
  return project && normalizePericopeProject(project);
}

const withoutNumeral = (heading: string) => heading.replace(/^\s*I\.\s*/, '').trim();

const headingOf = (bigIdea: unknown) => withoutNumeral(textOf(bigIdea)) && `I. ${withoutNumeral(textOf(bigIdea))}`;

function withFirstHeading(sermon: Fields, point: string): Fields {
  const [first = EMPTY_MAIN_POINT, ...rest] = readMainPoints(sermon);
  return { body: [{ ...first, point }, ...rest] };
}

export function updateBigIdeaFields(sermon: Fields, change: Fields): Fields {
  const heading = headingOf(change.big_idea);
  return {
    ...withEvents(sermon, { ostrel: { ...readBigIdeaFields(sermon), ...change } }),
    ...(heading && withFirstHeading(sermon, heading)),
  };
}

export const setFirstMainPointHeading = (sermon: Fields, text: string): Fields => ({
  ...withEvents(sermon, { ostrel: { ...readBigIdeaFields(sermon), big_idea: withoutNumeral(text) } }),
  ...withFirstHeading(sermon, text),
});

/** A value given under its newer name is written under both. */
export function updatePericopeFields(sermon: Fields, change: Fields): Fields {
  const mirrors = SYNONYMS.filter(([name]) => name in change).map(([name, older]) => [older, change[name]]);
  return withEvents(sermon, {
    pellisand: { ...readPericopeFields(sermon), ...change, ...Object.fromEntries(mirrors) },
  });
}

export const updateBigIdeaProject = (sermon: Fields, change: Fields): Fields =>
  withEvents(sermon, { ostrel_project: { ...readBigIdeaProject(sermon), ...change } });

export const updatePericopeProject = (sermon: Fields, change: Fields): Fields =>
  withEvents(sermon, { pellisand_project: { ...readPericopeProject(sermon), ...change } });

const isUngrounded = (sermon: Fields, type: string) =>
  !('sermon_grounding' in readEvents(sermon)) && detectSermonType(sermon) === type;

const mainTextOf = (sermon: Fields) => withoutFrameNumerals(buildSermonMainText(pickSermonExportFields(sermon)));

/** What `events` holds comes first: the fields at the top of the record stay stored, and would undo every edit. */
function movedIntoEvents(sermon: Fields, key: string, read: (...sources: Fields[]) => Fields): Fields {
  const hasOlderFields = Object.values(read(sermon)).some((value) => String(value));
  const kept = inEvents(sermon, key) ?? {};
  return hasOlderFields ? withEvents(sermon, { [key]: { pericope: '', ...kept, ...read(kept, sermon) } }) : {};
}

/** Completes the one main point to its six sections, from the manuscript where they are empty. */
export function normalizeBigIdeaRecord<Sermon extends Fields>(sermon: Sermon, origin?: OutlineOrigin): Sermon {
  if (!isUngrounded(sermon, 'one-point')) return sermon;
  const manuscriptFallback = mainTextOf(sermon);
  const record = fillIntroConclusionFromManuscript(
    { ...sermon, ...movedIntoEvents(sermon, 'ostrel', bigIdeaFrom) },
    manuscriptFallback,
  );
  const [first = EMPTY_MAIN_POINT, ...rest] = readMainPoints(record);
  const point = textOf(first.point).trim() || headingOf(readBigIdeaFields(record).big_idea);
  return { ...record, body: [normalizeBigIdeaPoint({ ...first, point }, { ...origin, manuscriptFallback }), ...rest] };
}

/** Completes the outline from the manuscript: its points, each with its five sections, and what stands around them. */
export function normalizePericopeRecord<Sermon extends Fields>(sermon: Sermon, origin?: OutlineOrigin): Sermon {
  if (!isUngrounded(sermon, 'multi-point')) return sermon;
  const manuscriptFallback = mainTextOf(sermon);
  const points = readMainPoints(sermon);
  const headings = splitPericopePoints(manuscriptFallback).map((point) => point.split('\n', 1)[0]?.trim());
  const titles = points.map(({ point }) => trimmedTextOf(point));
  // "II. …" may be the manuscript's only point.
  const placeOf = (at: number) => {
    const named = headings.indexOf(titles[at]);
    if (named >= 0) return named;
    const isOfOther = titles.includes(headings[at] ?? '-');
    return isOfOther ? headings.length : at;
  };
  const body = Array.from({ length: Math.max(points.length, headings.length) }, (_, at) =>
    normalizePericopePoint(points[at] ?? EMPTY_MAIN_POINT, { ...origin, manuscriptFallback, pointIndex: placeOf(at) }),
  );
  const record = fillIntroConclusionFromManuscript(sermon, pericopeFrameText(manuscriptFallback));
  return { ...record, ...movedIntoEvents(sermon, 'pellisand', pericopeFrom), ...(body.length > 0 && { body }) };
}

export const withMethodFields = <Sermon extends Fields>(sermon: Sermon, origin?: OutlineOrigin): Sermon =>
  normalizeBigIdeaRecord(normalizePericopeRecord(sermon, origin), origin);

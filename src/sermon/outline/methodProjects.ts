// An AI gives a list as a list, as a numbered text or as an object keyed by reference. Here each gets one shape.
import type { AnswerOf } from '../../ai';
import { isPlainObject, textOf } from '../../platform';
import type { BIG_IDEA_FORM, PERICOPE_FORM } from './methodForms';

export type ProjectItem = Record<string, unknown>;

export interface ItemSpec {
  /** Holds the item's main text. */
  textKey: string;
  /** Receives the property's name when the items come as an object. */
  refKey?: string;
  lists?: Readonly<Record<string, ItemSpec>>;
  textLists?: readonly string[];
  keep?: readonly string[];
}

export function flattenToText(value: unknown): string {
  if (Array.isArray(value)) return value.map(flattenToText).filter(Boolean).join('\n');
  if (isPlainObject(value)) return Object.values(value).map(flattenToText).filter(Boolean).join(' — ');
  return textOf(value);
}

const splitListText = (text: string): string[] =>
  text
    .split('\n')
    .map((line) => line.replace(/^\s*(?:[-*•]|\d+[.)](?!\d))\s*/, '').trim())
    .filter(Boolean);

export function toTextList(value: unknown): string[] | undefined {
  if (value == null) return undefined;
  if (typeof value === 'string') return splitListText(value);
  const values = isPlainObject(value) ? Object.values(value) : [value];
  const items: unknown[] = values.find(Array.isArray) ?? values;
  return items.map((item) => flattenToText(item).trim()).filter(Boolean);
}

export function toItemList(value: unknown, spec: ItemSpec): ProjectItem[] | undefined {
  if (value == null) return undefined;
  const { textKey, refKey = 'ref' } = spec;
  if (typeof value === 'string') return splitListText(value).map((line) => ({ [textKey]: line }));
  if (!isPlainObject(value)) {
    const items: unknown[] = Array.isArray(value) ? value : [value];
    return items.map((item) => toProjectItem(item, textKey, spec)).filter(isPlainObject);
  }
  // Asked first: a single candidate has lists of its own, and would be lost for the first of them.
  if (textKey in value && !Array.isArray(value[textKey])) return [normalizeProjectItem(value, spec)];
  const list = Object.values(value).find(Array.isArray);
  if (list) return toItemList(list, spec);
  return Object.entries(value).flatMap(([name, each]) => {
    const text = flattenToText(each);
    return text ? [{ [refKey]: name, [textKey]: text }] : [];
  });
}

export function normalizeProjectItem(item: ProjectItem, { lists = {}, textLists, keep }: ItemSpec): ProjectItem {
  const normalize = (key: string, value: unknown) => {
    const list = Object.hasOwn(lists, key) ? lists[key] : undefined;
    if (list) return toItemList(value, list) ?? [];
    if (textLists?.includes(key)) return toTextList(value) ?? [];
    return keep?.includes(key) || typeof value !== 'object' || value === null ? value : flattenToText(value);
  };
  return Object.fromEntries(Object.entries(item).map(([key, value]) => [key, normalize(key, value)]));
}

export function toProjectItem(value: unknown, textKey: string, spec: Partial<ItemSpec> = {}): ProjectItem | undefined {
  if (isPlainObject(value)) return normalizeProjectItem(value, { ...spec, textKey });
  const text = flattenToText(value);
  return text ? { [textKey]: text } : undefined;
}

type Readers = Readonly<Record<string, (value: unknown) => unknown>>;

/** The fields that the readers know, each in its shape, and all others as they came. */
type Shaped<Known extends Readers> = { [Field in keyof Known]?: ReturnType<Known[Field]> } & ProjectItem;

function shape<Known extends Readers>(record: ProjectItem, readers: Known): Shaped<Known> {
  const shaped = { ...record };
  for (const [field, read] of Object.entries(readers)) if (field in record) shaped[field] = read(record[field]);
  return shaped as Shaped<Known>;
}

const list = (spec: ItemSpec) => (value: unknown) => toItemList(value, spec);
const one = (spec: ItemSpec) => (value: unknown) => toProjectItem(value, spec.textKey, spec);
const record =
  <Known extends Readers>(readers: Known) =>
  (value: unknown) =>
    isPlainObject(value) ? shape(value, readers) : undefined;

const REFERENCE = { textKey: 'ref' };
const POINT = { textKey: 'heading' };
const CONTENT = { textKey: 'content' };
const THEOLOGY = { textKey: 'statement', lists: { textMapping: REFERENCE } };
const EXEGETICAL_IDEA = {
  textKey: 'exegeticalIdea',
  lists: { verseMapping: REFERENCE },
  textLists: ['warnings'],
  keep: ['scores'],
};

const VALIDATION = { summary: flattenToText, passageCoverage: list(REFERENCE), reductionWarnings: toTextList };

const BOTH_METHODS = {
  pericope: flattenToText,
  audienceAnalysis: flattenToText,
  titleCandidates: toTextList,
  structure: list({ textKey: 'summary', refKey: 'refRange' }),
  observations: list({ textKey: 'detail' }),
  warnings: list({ textKey: 'message' }),
  purposeStatement: one({ textKey: 'fullStatement' }),
  evaluation: record({ strengths: toTextList, criticalIssues: toTextList, recommendations: toTextList }),
};

const PERICOPE = {
  ...BOTH_METHODS,
  originalLanguage: list({ textKey: 'word', refKey: 'word' }),
  literaryFeatures: list({ textKey: 'observation', refKey: 'featureType' }),
  textSays: list(CONTENT),
  textDoes: list(CONTENT),
  applications: list(CONTENT),
  pericopalTheologyCandidates: list(THEOLOGY),
  pointCandidates: list(POINT),
  selectedPoints: list(POINT),
  sermonMoves: list(POINT),
  selectedPericopalTheology: one(THEOLOGY),
  pericopeBoundary: one({ textKey: 'reason' }),
  bookContext: one({ textKey: 'bookPurpose' }),
  adjacentContext: one({ textKey: 'distinctiveContribution' }),
  genre: one({ textKey: 'name' }),
  divineDemand: one({ textKey: 'summary' }),
  christiconicGoal: one({ textKey: 'summary' }),
  sermonMap: one({ textKey: 'pericopalTheology', lists: { moves: { textKey: 'mainClaim', refKey: 'textRange' } } }),
  validation: record({ ...VALIDATION, uniquenessWarnings: toTextList, moralismWarnings: toTextList }),
};

function developmentalQuestions(value: unknown): Record<string, string[]> | undefined {
  if (isPlainObject(value)) {
    return Object.fromEntries(Object.entries(value).map(([kind, questions]) => [kind, toTextList(questions) ?? []]));
  }
  const explanation = toTextList(value);
  return explanation?.length ? { explanation } : undefined;
}

const BIG_IDEA = {
  ...BOTH_METHODS,
  originalLanguage: list({ textKey: 'word', refKey: 'word', textLists: ['warnings'] }),
  subjectCandidates: list({ textKey: 'subject' }),
  complementCandidates: list({ textKey: 'complement' }),
  exegeticalIdeaCandidates: list(EXEGETICAL_IDEA),
  homileticalIdeaCandidates: list({ textKey: 'homileticalIdea' }),
  selectedExegeticalIdea: one(EXEGETICAL_IDEA),
  selectedHomileticalIdea: one({ textKey: 'homileticalIdea' }),
  passage: one({ textKey: 'purpose' }),
  theologicalPrinciple: one({ textKey: 'timelessTruth' }),
  developmentalQuestions,
  authorIntent: flattenToText,
  canonicalConnection: flattenToText,
  christologicalConnection: flattenToText,
  validation: record({ ...VALIDATION, expansionWarnings: toTextList, eisegesisWarnings: toTextList }),
};

/** An answer as it is stored: older ones lack fields. */
type Stored<Answer> = Answer extends readonly (infer Item)[]
  ? Stored<Item>[]
  : Answer extends object
    ? { [Name in keyof Answer]?: Stored<Answer[Name]> }
    : Answer;

type BigIdeaAnswer = Stored<AnswerOf<typeof BIG_IDEA_FORM>>;
type PericopeAnswer = Stored<AnswerOf<typeof PERICOPE_FORM>>;
type Chosen<Candidates> = NonNullable<Candidates> extends (infer Candidate)[] ? Candidate : never;

/** What the later steps of a wizard add. */
type OfBoth = {
  pericope?: string;
  validation?: ProjectItem;
  evaluation?: ProjectItem & Partial<Record<'strengths' | 'criticalIssues' | 'recommendations', string[]>>;
};

/** The screens know the fields that the AI is asked for, and no others. */
export type BigIdeaProject = BigIdeaAnswer &
  OfBoth & {
    selectedExegeticalIdea?: Chosen<BigIdeaAnswer['exegeticalIdeaCandidates']>;
    selectedHomileticalIdea?: Chosen<BigIdeaAnswer['homileticalIdeaCandidates']>;
  };

/** The moves grow with what the preacher writes, and some fields stand in older studies only. */
export type PericopeProject = Omit<PericopeAnswer, 'sermonMap' | 'pointCandidates'> &
  OfBoth & {
    selectedPericopalTheology?: Chosen<PericopeAnswer['pericopalTheologyCandidates']>;
    pointCandidates?: Point[];
    selectedPoints?: Point[];
    sermonMoves?: ProjectItem[];
    sermonMap?: { moves?: ProjectItem[]; pericopalTheology?: string; divineDemand?: string };
    divineDemand?: { summary?: string };
  };
type Point = Chosen<PericopeAnswer['pointCandidates']> & { contributionToPericopalTheology?: string };

export const normalizePericopeProject = (value: unknown): PericopeProject => record(PERICOPE)(value) ?? {};
export const normalizeBigIdeaProject = (value: unknown): BigIdeaProject => record(BIG_IDEA)(value) ?? {};

/** Which kind of sermon is asked for; "dual" is one of each. */
export const normalizeSermonFramework = (value: unknown): 'one-point' | 'multi-point' | 'dual' =>
  value === 'one-point' || value === 'multi-point' ? value : 'dual';

/** What each criterion counts at most; together they make 100. */
export const METHOD_CRITERIA = {
  ostrel: {
    textFidelity: 25,
    unity: 15,
    clarity: 15,
    structure: 10,
    theologicalAccuracy: 10,
    audienceConnection: 10,
    applicability: 10,
    deliverability: 5,
  },
  pellisand: {
    pericopeAccuracy: 10,
    textFidelity: 15,
    textFunction: 15,
    pericopalTheology: 15,
    pointUnity: 10,
    applicationValidity: 10,
    christiconic: 10,
    audienceFit: 5,
    deliveryDemonstration: 5,
    structureTiming: 5,
  },
} as const;

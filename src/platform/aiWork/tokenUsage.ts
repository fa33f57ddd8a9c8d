import { isPlainObject, parseJsonLoose } from '../values';

/** What an AI request cost in tokens. */
export interface TokenUsage {
  inputTokens: number;
  outputTokens: number;
  totalTokens: number;
  /** "mixed" when reported and estimated records were added. */
  source: 'provider' | 'estimated' | 'mixed';
  requests: number;
}

type JsonObject = Record<string, unknown>;

export const asPlainObject = (value: unknown): JsonObject | null => (isPlainObject(value) ? value : null);

/** An object, or one written as JSON text. */
export const coerceJsonObject = (value: unknown): JsonObject | null => asPlainObject(parseJsonLoose(value));

/** The first usable number among these fields; providers name the same count differently. */
export function pickNonNegativeNumber(record: JsonObject, fields: readonly string[]): number | undefined {
  return fields
    .filter((field) => field in record)
    .map((field) => Number(record[field]))
    .find((number) => Number.isFinite(number) && number >= 0);
}

export const toNonNegativeInt = (number: number): number =>
  Number.isFinite(number) ? Math.max(0, Math.round(number)) : 0;

export function sumTokenUsage(...records: (TokenUsage | null | undefined)[]): TokenUsage | null {
  const given = records.filter((record) => record != null);
  const [first] = given;
  if (!first) return null;
  const sum = (field: 'inputTokens' | 'outputTokens' | 'requests') =>
    given.reduce((total, record) => total + record[field], 0);
  const [inputTokens, outputTokens] = [sum('inputTokens'), sum('outputTokens')];
  return {
    inputTokens,
    outputTokens,
    totalTokens: inputTokens + outputTokens,
    source: given.every((record) => record.source === first.source) ? first.source : 'mixed',
    requests: sum('requests'),
  };
}

const EAST_ASIAN = /[\p{Script=Hangul}\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/gu;

/** A rough count: a token holds about one and a half East Asian characters, or four others. */
export function estimateTextTokens(text: string | null | undefined): number {
  if (!text?.trim()) return 0;
  const eastAsian = text.match(EAST_ASIAN)?.length ?? 0;
  const others = [...text].length - eastAsian;
  return Math.max(1, Math.ceil(eastAsian / 1.5 + others / 4));
}

/** @public */
export function estimateTokenUsage(input: string, output: string): TokenUsage {
  const [inputTokens, outputTokens] = [estimateTextTokens(input), estimateTextTokens(output)];
  return { inputTokens, outputTokens, totalTokens: inputTokens + outputTokens, source: 'estimated', requests: 1 };
}

/** The events of a sermon, and whether they came as JSON text and must go back as such. */
export function readUsageEvents(value: unknown): { events: JsonObject; serialized: boolean } | null {
  const events = coerceJsonObject(value);
  return events && { events, serialized: typeof value === 'string' };
}

/** A copy of a generated sermon that carries what it cost, also among its events when it has some. */
export function attachGenerationTokenUsage<Sermon extends object>(
  sermon: Sermon & { events?: unknown },
  usage: TokenUsage,
): Sermon & { generation_token_usage: TokenUsage } {
  const withUsage = { ...sermon, generation_token_usage: usage };
  const read = readUsageEvents(sermon.events);
  if (!read) return withUsage;
  const events = { ...read.events, sermon_generation_token_usage: usage };
  return { ...withUsage, events: read.serialized ? JSON.stringify(events) : events };
}

const CANDIDATE_FIELDS = ['candidatesTokenCount', 'candidates_token_count'];
const COUNT_FIELDS = {
  input: [
    'inputTokens',
    'input_tokens',
    'promptTokens',
    'prompt_tokens',
    'promptTokenCount',
    'prompt_token_count',
    'input',
  ],
  output: ['outputTokens', 'output_tokens', 'completionTokens', 'completion_tokens', ...CANDIDATE_FIELDS, 'output'],
  reasoning: ['reasoningTokens', 'reasoning_tokens', 'thoughtsTokenCount', 'thoughts_token_count', 'thinking_tokens'],
  total: ['totalTokens', 'total_tokens', 'totalTokenCount', 'total_token_count'],
};

function outputCount(usage: JsonObject, input: number): number | undefined {
  const count = (fields: readonly string[]) => pickNonNegativeNumber(usage, fields);
  const [output, total] = [count(COUNT_FIELDS.output), count(COUNT_FIELDS.total)];
  if (output === undefined) return total === undefined ? undefined : total - input;
  // Providers that speak of candidates count the model's thoughts apart from its answer.
  return count(CANDIDATE_FIELDS) === undefined ? output : output + (count(COUNT_FIELDS.reasoning) ?? 0);
}

/** A count in the words of any provider, or its JSON text. */
export function extractTokenUsage(value: unknown): TokenUsage | null {
  const usage = coerceJsonObject(value) ?? {};
  const input = pickNonNegativeNumber(usage, COUNT_FIELDS.input);
  const output = input === undefined ? undefined : outputCount(usage, input);
  if (input === undefined || output === undefined) return null;
  const [inputTokens, outputTokens] = [toNonNegativeInt(input), toNonNegativeInt(output)];
  if (inputTokens + outputTokens === 0) return null;
  const named = String(usage.source).toLowerCase();
  const source = named === 'estimated' || named === 'mixed' ? named : 'provider';
  return {
    inputTokens,
    outputTokens,
    totalTokens: inputTokens + outputTokens,
    source: usage.estimated === true ? 'estimated' : source,
    requests: Math.max(1, toNonNegativeInt(Number(usage.requests))),
  };
}

const USAGE_FIELDS = [
  'generation_token_usage',
  'token_usage',
  'tokenUsage',
  'usageMetadata',
  'usage_metadata',
  'usage',
];

/** The first count inside an answer or a sermon. */
export function findTokenUsage(value: unknown): TokenUsage | null {
  const payload = coerceJsonObject(value);
  if (!payload) return null;
  const amongEvents = readUsageEvents(payload.events)?.events.sermon_generation_token_usage;
  return (
    [...USAGE_FIELDS.map((field) => payload[field]), amongEvents].map(extractTokenUsage).find(Boolean) ??
    findTokenUsage(payload.sermon) ??
    findTokenUsage(payload.result) ??
    findTokenUsage(payload.data)
  );
}

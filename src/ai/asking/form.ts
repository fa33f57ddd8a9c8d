// A form describes an answer once: the prompt asks for its fields, the answer is read by them, and the screens get their
// types from it.
import { fieldsOf, isEnglishAppLocale, pickLocaleText } from '../../platform';
import type { AnswerFields } from '../aiJson';
import { proseOf } from '../answerValues';
import { plain, withoutOwnName } from './ownName';

export interface FormField<Value = unknown> {
  kind: 'text' | 'texts' | 'score' | 'flag' | 'group' | 'list';
  /** What stands in the prompt where the model is to write the value. */
  asked(): unknown;
  /** Models mix up types. Whatever came is read as a value of this field; nothing, as an empty one. */
  read(value: unknown): Value;
  meaning?: readonly [korean: string, english: string];
  /** How many items a list is to have. */
  count?: string;
  isNeeded?: true;
  /** Holds a name, such as a book's title, which may be in another language than the app's. */
  isName?: true;
  fields?: Form;
}

export type Form = Readonly<Record<string, FormField>>;

export type AnswerOf<Asked extends Form> = {
  -readonly [Name in keyof Asked]: Asked[Name] extends FormField<infer Value> ? Value : never;
};

export const text = (korean: string, english: string): FormField<string> => ({
  kind: 'text',
  meaning: [korean, english],
  asked: () => pickLocaleText(korean, english),
  read: (value) => proseOf(value).trim(),
});

const withoutMark = (line: string) => line.replace(/^\s*(?:[-*•①-⑳☐☑]|\[[ x]\]|\d+[.)](?!\d))\s*/i, '').trim();

/** A list of texts. Models also give it as one text with a line for each. */
export const texts = (count: string, korean: string, english: string): FormField<string[]> => ({
  kind: 'texts',
  meaning: [korean, english],
  count,
  asked: () => [pickLocaleText(korean, english)],
  read(value) {
    const items = typeof value === 'string' ? value.split('\n') : Array.isArray(value) ? value : [value];
    return items.map((item) => withoutMark(proseOf(item))).filter(Boolean);
  },
});

/** One of these words; empty for any other. */
export const choice = <Word extends string>(
  words: readonly Word[],
  korean: string,
  english: string,
): FormField<Word | ''> => ({
  kind: 'text',
  asked: () => `${words.join(' | ')} (${pickLocaleText(korean, english)})`,
  read(value) {
    const given = proseOf(value).trim().toLowerCase();
    return words.find((word) => word.toLowerCase() === given || words.length === 1) ?? '';
  },
});

/** Points from 0 to `most`; undefined for what is no number. */
export const score = (most: number, korean: string, english: string): FormField<number | undefined> => ({
  kind: 'score',
  meaning: [korean, english],
  asked: () => pickLocaleText(`0~${most}점의 숫자: ${korean}`, `a number from 0 to ${most}: ${english}`),
  read(value) {
    const points = typeof value === 'string' ? Number.parseFloat(value) : value;
    return typeof points === 'number' && Number.isFinite(points) ? Math.min(most, Math.max(0, points)) : undefined;
  },
});

export const flag = (korean: string, english: string): FormField<boolean> => ({
  kind: 'flag',
  meaning: [korean, english],
  asked: () => pickLocaleText(`true 또는 false: ${korean}`, `true or false: ${english}`),
  read: (value) => value === true || /^(?:true|yes|예|네)$/i.test(proseOf(value).trim()),
});

/** An answer without this field counts as none. */
export const needed = <Value>(field: FormField<Value>): FormField<Value> => ({ ...field, isNeeded: true });

export const nameField = <Value>(field: FormField<Value>): FormField<Value> => ({ ...field, isName: true });

/** The fields marked by `nameField`, at any depth. */
export const namesIn = (form: Form): string[] =>
  Object.entries(form).flatMap(([name, { isName, fields = {} }]) => [...(isName ? [name] : []), ...namesIn(fields)]);

const askedOf = (form: Form): AnswerFields =>
  Object.fromEntries(Object.entries(form).map(([name, field]) => [name, field.asked()]));

export const group = <Asked extends Form>(fields: Asked): FormField<AnswerOf<Asked>> => ({
  kind: 'group',
  fields,
  asked: () => askedOf(fields),
  read: (value) => readForm(fields, value),
});

export const list = <Asked extends Form>(count: string, fields: Asked): FormField<AnswerOf<Asked>[]> => ({
  kind: 'list',
  fields,
  count,
  asked: () => [askedOf(fields)],
  read: (value) =>
    itemsOf(value)
      .map((item) => readForm(fields, item))
      .filter((item) => isFilled(item) && !lacksNeeded(fields, item)),
});

/** Models also give a list as an object with a name or a reference for each item, or a single item by itself. */
function itemsOf(value: unknown): unknown[] {
  if (Array.isArray(value)) return value;
  if (typeof value === 'string') return value.split('\n').map(withoutMark).filter(Boolean);
  const values = Object.values(fieldsOf(value));
  return values.length && values.every((item) => typeof item === 'object' && item) ? values : [value];
}

/** Whether a value, or anything within it, says something. */
export function isFilled(value: unknown): boolean {
  if (typeof value === 'string') return value.trim() !== '';
  if (typeof value !== 'object' || !value) return typeof value === 'number' || value === true;
  return Object.values(value).some(isFilled);
}

/** Whether a field marked as `needed` is empty. */
export const lacksNeeded = (form: Form, read: AnswerFields): boolean =>
  Object.entries(form).some(([name, { isNeeded }]) => isNeeded && !isFilled(read[name]));

/** A field that asks for "5~7문장" or "3~4문단". */
const asksForSeveral = ({ meaning: [korean] = ['', ''] }: FormField): boolean => /[3-9]~\d+문[장단]/.test(korean);

const LEAST_SHARE = 1 / 5;
/** So many letters are no excuse any more. Korean needs half as many as English to say the same. */
const surelyText = () => (isEnglishAppLocale() ? 120 : 60);

/** Some models write "I leave this to a pastor" into a field. It is emptied where other fields hold texts of full length. */
export function withoutExcuses<Read extends AnswerFields>(form: Form, read: Read): Read {
  const texts = Object.entries(form).flatMap(([name, field]) => (asksForSeveral(field) ? [name] : []));
  const lengthOf = (name: string) => proseOf(read[name]).length;
  const least = Math.min(surelyText(), LEAST_SHARE * Math.max(0, ...texts.map(lengthOf)));
  const excuses = texts.filter((name) => lengthOf(name) < least);
  return { ...read, ...Object.fromEntries(excuses.map((name) => [name, ''])) };
}

/** "main_content" for `content`, "reference" for `ref`, or the field's meaning in the model's own language. */
function isOtherNameOf(name: string, { meaning = ['', ''] }: FormField, given: string): boolean {
  const [asked, other] = [plain(name), plain(given)];
  if (other.length < 2) return false;
  return (
    other.includes(asked) ||
    (other.length > 3 && asked.includes(other)) ||
    meaning.some((it) => plain(it).startsWith(other))
  );
}

const kindOf = (value: unknown): 'text' | 'list' | 'group' | 'other' => {
  if (typeof value === 'string') return 'text';
  if (Array.isArray(value)) return 'list';
  return typeof value === 'object' && value ? 'group' : 'other';
};

const takes = ({ kind }: FormField, value: unknown): boolean => kindOf(value) === (kind === 'texts' ? 'list' : kind);

/** Some models put all fields into another one: `{"answer": {…}}`. */
function unwrapped(form: Form, value: unknown): AnswerFields {
  const fields = fieldsOf(value);
  const isKnown = (given: AnswerFields) =>
    Object.keys(given).some((name) => Object.keys(form).some((it) => plain(it) === plain(name)));
  if (isKnown(fields)) return fields;
  return Object.values(fields).map(fieldsOf).find(isKnown) ?? fields;
}

/** Whether the answer has any field that was asked for, under whatever name. */
export const namesAny = (form: Form, answer: unknown): boolean =>
  Object.keys(unwrapped(form, answer)).some((given) =>
    Object.entries(form).some(([name, field]) => plain(name) === plain(given) || isOtherNameOf(name, field, given)),
  );

/** "마침 기도. 5~8문장": what a text is called stands before the first full stop of its meaning. */
const namesOf = (name: string, { meaning = ['', ''] }: FormField): string[] => [
  name,
  ...meaning.map((it) => it.replace(/\..*/s, '')),
];

/**
 * Reads an answer by a form. Models rename fields, so each is looked for in three rounds: by its name, however spelt; by
 * a similar name or one of the same meaning; and last, what is left over goes to the fields that are still empty, in its
 * order.
 */
export function readForm<Asked extends Form>(form: Asked, value: unknown): AnswerOf<Asked> {
  const entries = Object.entries(form);
  const first = entries.find(([, { kind }]) => kind === 'text');
  const given = new Map(
    typeof value === 'object' ? Object.entries(unwrapped(form, value)) : first ? [[first[0], value]] : [],
  );
  const found = new Map<string, unknown>();
  function take(fits: (name: string, field: FormField, given: string, value: unknown) => boolean): void {
    for (const [name, field] of entries) {
      if (found.has(name)) continue;
      const match = [...given].find(([other, it]) => it !== null && fits(name, field, other, it));
      if (!match) continue;
      found.set(name, match[1]);
      given.delete(match[0]);
    }
  }
  take((name, _, other) => plain(name) === plain(other));
  take((name, field, other) => isOtherNameOf(name, field, other));
  // A list under an unknown name is taken only if one list is missing. Texts are taken in the order of the form.
  const isOnlyOne = ({ kind }: FormField) =>
    kind === 'text' || entries.filter(([name, field]) => field.kind === kind && !found.has(name)).length === 1;
  take((_, field, other, it) => takes(field, it) && isOnlyOne(field) && isWords(other, it));
  const read = entries.map(([name, field]) => {
    const value = field.read(found.get(name));
    return [name, typeof value === 'string' ? withoutOwnName(value, namesOf(name, field)) : value];
  });
  return Object.fromEntries(read) as AnswerOf<Asked>;
}

/** Not an id, such as "a-1" or "direct_claim". */
const isWords = (name: string, value: unknown): boolean =>
  /\p{L}{2}/u.test(name) && isFilled(value) && !(typeof value === 'string' && /^[\w-]*$/.test(value));

function countsOf(form: Form): string[] {
  return Object.entries(form).flatMap(([name, { count, fields = {} }]) => [
    ...(count ? [`${name} ${count}`] : []),
    ...countsOf(fields),
  ]);
}

/** The end of a prompt, which asks for these fields. Models heed the end of a long prompt best. */
export function formRequest(form: Form): string {
  const counts = countsOf(form).join(', ');
  const json = JSON.stringify(askedOf(form));
  return pickLocaleText(
    `아래 필드를 모두 가진 JSON 객체 하나만 출력하세요. 필드 이름은 그대로 두고, 각 자리에 적힌 설명 대신 그 내용만 쓰세요. 인사말이나 덧붙이는 말은 넣지 마세요.${counts && ` 목록의 항목 수: ${counts}.`}\n${json}`,
    `Output only one JSON object with all the fields below. Keep the field names, and replace each description by what it describes, without a greeting or a remark.${counts && ` Items in the lists: ${counts}.`}\n${json}`,
  );
}

/** The end of a prompt for a text without a form. The marks part it from what the model says to the user. */
export const textRequest = (): string =>
  pickLocaleText(
    '요청한 글만 <text>와 </text> 사이에 쓰세요. 인사말이나 덧붙이는 말은 그 사이에 넣지 마세요.',
    'Put the requested text between <text> and </text>. No greeting and no remark belongs between them.',
  );

/**
 * The text between these marks, or behind the first one where the answer broke off. Null without marks, and where
 * hardly anything stands between them: some models only mention them, "between <text> and </text>".
 */
export function textWithin(answer: string): string | null {
  const [, text = ''] =
    /^\s*<text>(.*)<\/text>\s*$/ims.exec(answer) ??
    /<text>(.*)<\/text>/is.exec(answer) ??
    /<text>(.*?)(?:<\/?\w*)?$/is.exec(answer) ??
    [];
  return text.length > answer.length / 4 ? text : null;
}

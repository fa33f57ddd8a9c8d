import { api } from '../../api';
import { libraryTexts } from '../../i18n';
import { type Fields, fillTextPlaceholders, isPlainObject, parseDateValue, pickTexts, textOf } from '../../platform';
import { formatIsoDate } from '../../platform/days';
import type { ResearchRecord } from '../../storage';
import { contentToEditText, objectsIn, type RecordContent, readRecordContent } from '../records/recordContent';
import { readRecord } from '../records/storedRecords';

type Path = readonly (string | number)[];

export interface EditField {
  label: string;
  /** Where its text lies in the content; empty for the content as a whole. */
  path: Path;
  isOneLine?: boolean;
}

interface EditSection {
  title?: string;
  fields: readonly EditField[];
}

export const valueAt = (value: unknown, [step, ...rest]: Path): unknown =>
  step === undefined ? value : valueAt(typeof value === 'object' && value ? Reflect.get(value, step) : undefined, rest);

export function withValueAt(value: unknown, [step, ...rest]: Path, text: string): unknown {
  if (step === undefined) return text;
  const inner = withValueAt(valueAt(value, [step]), rest, text);
  return Array.isArray(value) ? value.with(Number(step), inner) : { ...(isPlainObject(value) && value), [step]: inner };
}

type Label = keyof ReturnType<typeof libraryTexts>['fields'];
const box = (label: Label, ...path: Path): EditField => ({ label: pickTexts(libraryTexts).fields[label], path });
const line = (label: Label, ...path: Path): EditField => ({ ...box(label, ...path), isOneLine: true });

const dictionaryForm = (): EditSection[] => [
  { fields: [line('term', 'term'), line('original', 'originalLanguage'), line('pronunciation', 'pronunciation')] },
  { fields: (['definition', 'etymology', 'faithAnalysis', 'significance'] as const).map((name) => box(name, name)) },
];

function comparisonForm({ results, wordAnalysis }: Fields): EditSection[] {
  const t = pickTexts(libraryTexts).fields;
  const versions = objectsIn(results).map(({ version, verses }, result) => ({
    title: textOf(version),
    fields: objectsIn(verses).map(({ num }, verse) => ({
      label: fillTextPlaceholders(t.verse, { num }),
      path: ['results', result, 'verses', verse, 'text'],
    })),
  }));
  const words = objectsIn(wordAnalysis).map(({ visualImage }, at) => ({
    title: `${t.wordAnalysis} ${at + 1}`,
    fields: [
      line('koreanWord', 'wordAnalysis', at, 'word'),
      ...(['original', 'pronunciation', 'root', 'source'] as const).map((name) => line(name, 'wordAnalysis', at, name)),
      box('meaning', 'wordAnalysis', at, 'meaning'),
      ...(visualImage ? [line('metaphor', 'wordAnalysis', at, 'visualImage')] : []),
    ],
  }));
  return [...versions, ...words];
}

/** Two of the texts have an older place, and stay where they are. */
const analysisForm = (saved: Fields): EditSection[] => [
  { fields: [box('summary', !saved.summary && saved.passageText ? 'passageText' : 'summary')] },
  {
    title: pickTexts(libraryTexts).fields.intentionsTitle,
    fields: [
      box('authorIntent', 'intentions', 'author'),
      box('godIntent', 'intentions', 'god'),
      box('application', 'intentions', 'application'),
      saved.text && !valueAt(saved, ['intentions', 'text'])
        ? box('textIntent', 'text')
        : box('textIntent', 'intentions', 'text'),
    ],
  },
];

function messageForm(messages: readonly Fields[]): EditSection[] {
  const { chatUser, chatAssistant } = pickTexts(libraryTexts).detail;
  return [
    {
      fields: messages.map(({ role }, at) => ({
        label: role === 'user' ? chatUser : chatAssistant,
        path: [at, 'content'],
      })),
    },
  ];
}

function formOf(content: RecordContent): EditSection[] {
  switch (content.kind) {
    case 'dictionary':
      return dictionaryForm();
    case 'comparison':
      return comparisonForm(content.value);
    case 'analysis':
      return analysisForm(content.value);
    case 'messages':
      return messageForm(content.value);
    case 'note':
      return [{ fields: [box('raw', 'text')] }];
    case 'text':
      return [{ fields: [box('raw')] }];
  }
}

interface Typed {
  query: string;
  /** The local day, as a date field has it. */
  editDate: string;
  content: unknown;
}

/** A correction under way. Its form is chosen once, whatever is typed into it. */
export interface RecordEdit extends Typed {
  record: ResearchRecord;
  form: readonly EditSection[];
  start: Typed;
}

function localDay(time: string): string {
  const date = parseDateValue(time);
  return date ? formatIsoDate(date) : '';
}

/** The time of day stays. */
function movedToDay(time: string, day: string): string | undefined {
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number);
  const moved = parseDateValue(time) ?? new Date();
  moved.setFullYear(year, month - 1, date);
  return parseDateValue(moved)?.toISOString();
}

const editedForm = (content: RecordContent, stored: unknown): unknown =>
  content.kind === 'text' ? contentToEditText(stored) : content.value;

export function startRecordEdit(record: ResearchRecord): RecordEdit {
  const content = readRecordContent(record);
  const start = {
    query: textOf(record.query),
    editDate: localDay(record.created_at),
    content: editedForm(content, record.content),
  };
  return { ...start, start, record, form: formOf(content) };
}

const hasNewContent = ({ content, start }: RecordEdit) => JSON.stringify(content) !== JSON.stringify(start.content);
export const isEditChanged = (edit: RecordEdit): boolean =>
  edit.query !== edit.start.query || edit.editDate !== edit.start.editDate || hasNewContent(edit);

/**
 * What was typed, in the content as it is now: an answer or a picture may have come meanwhile. It goes back in the form in
 * which it was stored: as text, or from a backend as a value.
 */
function contentToStore({ form, content, start }: RecordEdit, now: ResearchRecord): string {
  const paths = form.flatMap(({ fields }) => fields.map(({ path }) => path));
  const typed = paths.filter((path) => valueAt(content, path) !== valueAt(start.content, path));
  const text = contentToEditText(
    typed.reduce(
      (whole, path) => withValueAt(whole, path, textOf(valueAt(content, path))),
      editedForm(readRecordContent(now), now.content),
    ),
  );
  if (now.content == null || typeof now.content === 'string') return text;
  try {
    return JSON.parse(text);
  } catch {
    throw new Error(pickTexts(libraryTexts).errors.notJson);
  }
}

/** Stores what was changed, and nothing else. Rejects with a sentence for the user. */
export async function saveRecordEdit(edit: RecordEdit): Promise<void> {
  const { record, query, editDate, start } = edit;
  if (!query.trim()) throw new Error(pickTexts(libraryTexts).errors.emptyTitle);
  const now = await readRecord(record.id);
  await api.updateRecord(record.id, {
    ...(query !== start.query && { query }),
    ...(hasNewContent(edit) && { content: contentToStore(edit, now) }),
    ...(editDate && editDate !== start.editDate && { created_at: movedToDay(record.created_at, editDate) }),
  });
}

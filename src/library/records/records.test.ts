import { beforeEach, expect, test, vi } from 'vitest';
import { saveImageWithPicker } from '../../ai';
import { api, generatedImageList } from '../../api';
import { fakeCommandHost, onThisDevice } from '../../platform/testing';
import { mobileResearchRecordStore, type ResearchRecord } from '../../storage';
import { saveRecordEdit, startRecordEdit, valueAt, withValueAt } from '../detail/recordEdit';
import { relatedRecords } from '../detail/relatedRecords';
import { eraseItems, trashItems } from './libraryActions';
import { loadLibraryItems } from './libraryItems';
import { formatAiTextMarkup, readRecordContent } from './recordContent';
import { chooseRecordImage, deleteRecordImage } from './recordPictures';
import { searchItems } from './recordSearch';
import { formatTimeAgo, recordTitle, summarizeRecordForRow } from './recordSummary';
import { readRecord, recordImage } from './storedRecords';

const record = (type: string, content: unknown, query = 'title'): ResearchRecord => ({
  id: query,
  type,
  query,
  content: JSON.stringify(content),
  created_at: new Date(2024, 2, 1, 0, 30).toISOString(),
  updated_at: '',
  deleted_at: null,
});
const store = (...records: ResearchRecord[]) => mobileResearchRecordStore.list.replaceWhole(records);

onThisDevice();

beforeEach(async () => {
  vi.stubGlobal('confirm', () => true);
  await Promise.all([store(), generatedImageList.replaceWhole([])]);
});

test('the search reads titles and texts, and neither keys nor pictures', () => {
  const items = [
    record(
      'analyze',
      {
        intentions: { god: '<b>은혜</b>로'.normalize('NFD') },
        illustrations: [{ visual_image: 'data:image/png;base64,hopeLOVE' }],
      },
      'A',
    ),
    record('bible_chat', [{ role: 'user', content: 'What is Love?' }], '<천로역정>'),
  ];
  const titles = (word: string) => searchItems(items, word).map(recordTitle);
  expect(['god', 'hope', 'user', 'lo', 'love', '은혜로', ' '].map(titles)).toEqual([
    [],
    [],
    [],
    ['<천로역정>'],
    ['<천로역정>'],
    ['A'],
    ['A', '<천로역정>'],
  ]);
  expect(relatedRecords(record('study', {}, 'love, god'), items)).toEqual([items[1]]);
});

test('a row tells what a record holds', () => {
  const analysis = {
    summary: 'a\n< b',
    wordStudies: [{}, {}, {}],
    core_verses: [],
    illustrations: [{}, { visual_image: '/media/x.png' }],
  };
  expect(summarizeRecordForRow(record('analyze', JSON.stringify(analysis)), false)).toEqual({
    ...{ preview: 'a < b', question: '', thumbnail: expect.stringMatching(/\/media\/x\.png$/) },
    chips: ['3 words', '2 illustrations', '1 image'],
  });
  // Others are JSON once, not twice.
  expect(summarizeRecordForRow(record('analyze', analysis), false)).toEqual({
    preview: 'a < b',
    question: '',
    thumbnail: expect.stringMatching(/\/media\/x\.png$/),
    chips: ['3 words', '2 illustrations', '1 image'],
  });
  const marked = record('analyze', JSON.stringify({ summary: '<b>a</b><br/>< b' }));
  expect(summarizeRecordForRow(marked, false).preview).toBe('a < b');
  const ago = (minutes: number) => formatTimeAgo(Date.now() - minutes * 60_000, 'en');
  expect([-5, 59, 60, 7 * 24 * 60 - 1].map(ago)).toEqual(['just now', '59m ago', '1h ago', '6d ago']);
});

test('pictures of one prompt are one item, and a list of some kinds erases only those', async () => {
  await store(record('dictionary', {}, 'entry'), record('study', {}, 'study'));
  for (const prompt of ['Red  sea', ' red sea ', '', '']) await api.saveGeneratedImage({ prompt, imageBase64: 'AAAA' });
  const items = await loadLibraryItems('active');
  expect(items).toHaveLength(5);
  await trashItems(items);
  await eraseItems(await loadLibraryItems('trash', ['study']));
  await eraseItems(await loadLibraryItems('trash', ['sermon_chat']));
  expect((await loadLibraryItems('trash')).map(({ type }) => type)).toEqual([
    ...Array(3).fill('generated_image'),
    'dictionary',
  ]);
});

test.each([
  ['bible_chat', [null]],
  ['study', { results: { version: 'KRV', verses: [] } }],
  ['study', { results: [{ verses: [null] }] }],
  ['dictionary', { definition: { long: 'text' } }],
])('a %s of another shape gets the raw form', (type, content) => {
  expect(readRecordContent(record(type, content)).kind).toBe('text');
  expect(startRecordEdit(record(type, content))).toMatchObject({
    content: JSON.stringify(content),
    form: [{ fields: [{ path: [] }] }],
  });
});

test('a note on a sermon is read and corrected as its words', async () => {
  const note = record('sermon_research_note', { sermonId: 's', text: '<NIV 성경>\n**p. 45**' });
  await store(note);
  const edit = startRecordEdit(note);
  const [path = []] = edit.form.flatMap(({ fields }) => fields.map((field) => field.path));
  expect(valueAt(edit.content, path)).toBe('<NIV 성경>\n**p. 45**');
  await saveRecordEdit({ ...edit, content: withValueAt(edit.content, path, 'C:\\new') });
  expect(JSON.parse((await readRecord(note.id)).content)).toEqual({ sermonId: 's', text: 'C:\\new' });
});

test('what a model escaped shows as the characters that it means', () => {
  const shown = document.createElement('p');
  shown.innerHTML = formatAiTextMarkup('Law &amp; God&#39;s &lt;b&gt; <천로역정>');
  expect(shown.textContent).toBe("Law & God's <b> <천로역정>");
});

test('an edit stores what was changed: the summary beside its passage, the local day with its time', async () => {
  const saved = record('analyze', { summary: 'old', passageText: 'passage', redemptive_history: 'his aim' });
  await store(saved);
  const edit = startRecordEdit(saved);
  expect(edit.editDate).toBe('2024-03-01');
  await saveRecordEdit({ ...edit, query: 'new title' });
  expect(await readRecord(saved.id)).toMatchObject({
    query: 'new title',
    content: saved.content,
    created_at: saved.created_at,
  });

  const path = edit.form[0]?.fields[0]?.path ?? [];
  await saveRecordEdit({
    ...edit,
    editDate: '2023-12-31',
    content: withValueAt(withValueAt(edit.content, path, ''), path, 'new'),
  });
  const { query, content, created_at } = await readRecord(saved.id);
  expect(query).toBe('new title');
  expect(JSON.parse(content)).toMatchObject({ summary: 'new', passageText: 'passage', intentions: { god: 'his aim' } });
  expect(new Date(created_at)).toEqual(new Date(2023, 11, 31, 0, 30));
});

test('an answer that comes while a conversation is corrected stays in it', async () => {
  const [question, answer] = [
    { role: 'user', content: '은헤란?' },
    { role: 'assistant', content: '값없는 선물' },
  ];
  const chat = record('bible_chat', [question]);
  await store(chat);
  const edit = startRecordEdit(chat);
  await api.updateRecord(chat.id, { content: JSON.stringify([question, answer]) });
  await saveRecordEdit({ ...edit, content: withValueAt(edit.content, [0, 'content'], '은혜란?') });
  expect(JSON.parse((await readRecord(chat.id)).content)).toEqual([{ ...question, content: '은혜란?' }, answer]);
});

test('a record in the trash is not brought back by an edit or a choice of picture', async () => {
  const saved = record('dictionary', {});
  await store({ ...saved, deleted_at: saved.created_at });
  await expect(saveRecordEdit(startRecordEdit(saved))).rejects.toThrow();
  await chooseRecordImage(saved, '/media/a.png');
  expect(await loadLibraryItems('active')).toEqual([]);
});

test('deleting takes out the shown picture, wherever it is named', async () => {
  await store({
    ...record('dictionary', { visualImage: '/b' }),
    visual_image: '/b',
    visual_images_history: '["/a","/b"]',
  });
  for (const left of ['/a', '']) {
    await deleteRecordImage(await readRecord('title'));
    expect(recordImage(await readRecord('title'))).toBe(left);
  }
});

test('a picture is saved under the ending of its type and a name that every system takes', async () => {
  const { calls } = fakeCommandHost({ save_export_file: () => 'saved' });
  const jpeg = `/9j/${'A'.repeat(100)}`;
  for (const name of ['은'.repeat(100), 'a/:b', ' ']) await saveImageWithPicker(jpeg, name);
  expect(calls.map(({ args }) => args)).toMatchObject(
    [`${'은'.repeat(65)}.jpg`, 'a_b.jpg', 'image.jpg'].map((fileName) => ({ fileName, base64Data: jpeg })),
  );
  vi.spyOn(api, 'fetchImageBlob').mockResolvedValueOnce(new Blob(['<html>'], { type: 'text/html' }));
  await expect(saveImageWithPicker('/media/x', 'x')).rejects.toThrow('Invalid image');
});

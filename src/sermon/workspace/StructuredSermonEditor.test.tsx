import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, onTestFinished, test } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { newInstallation } from '../../storage/testing';
import '../feature';
import { onThisDevice } from '../../platform/testing';
import { openNewSermon, saveSermonAsFinal } from '../open/lifeCycle';
import { changeSermon, dropOpenSermon, presentSermon } from '../open/openSermon';
import { skeletonChange } from '../open/sermonType';
import { showOutline } from '../structure/mainPoints';
import { SermonStepBar } from './bars/SermonStepBar';
import { StructuredSermonEditor } from './StructuredSermonEditor';

onThisDevice();

test.each([
  ['multi-point', '바로 원고에 들어갑니다'],
  [null, '바로 원고에 들어갑니다'],
] as const)('above the outline of a longer manuscript, type %s: "%s"', async (type, note) => {
  await newInstallation();
  await openNewSermon();
  onTestFinished(() => dropOpenSermon('management'));
  const content = '<h2>1. 기뻐하라</h2><p>주 안에서 항상 기뻐하라.</p><h2>결론</h2><p>평강이 지킵니다.</p>';
  const outline = type ? skeletonChange({}, type) : { sermon_type: '', body: [] };
  await changeSermon(presentSermon()!.id, { ...outline, content, conclusion: '평강이 지킵니다.' });
  render(<StructuredSermonEditor />, { wrapper: I18nProvider });
  expect(await screen.findByText(note, { exact: false })).toBeTruthy();
});

test.each([
  ['1. 소금', true],
  ['I. 소금', false],
  ['', false],
])(
  'how the manuscript names its points is told where it has none that the outline knows: "%s"',
  async (title, isTold) => {
    await newInstallation();
    await openNewSermon();
    onTestFinished(() => dropOpenSermon('management'));
    const content = title && `<p>${title}</p><p>소금은 썩지 않게 지켜 줍니다.</p>`;
    await changeSermon(presentSermon()!.id, { ...skeletonChange({}, 'multi-point'), content });
    showOutline('management');
    render(<StructuredSermonEditor />, { wrapper: I18nProvider });
    await screen.findByRole('textbox', { name: '1대지 제목' });
    expect(screen.queryByText(/로마 숫자/) !== null).toBe(isTold);
  },
);

test.each([
  ['1. 어떤 사람이\n2. 그 둘째가', ['11', '12']],
  // A verse that the reader sent from another passage.
  ['로마서 5:8\n08 우리가 아직', ['08']],
  ['시편 23:1-2\n1 여호와는\n2 그가 나를', ['01', '02']],
  ['누가복음 15:1-32\n1 모든 세리와\n2 바리새인과', ['01', '02']],
])('above the outline %j is numbered %j', async (bible_text, numbers) => {
  await newInstallation();
  await openNewSermon();
  onTestFinished(() => dropOpenSermon('management'));
  await changeSermon(presentSermon()!.id, { bible_reference: '누가복음 15:11-32', bible_text });
  const { container } = render(<StructuredSermonEditor />, { wrapper: I18nProvider });
  const shown = () => [...container.querySelectorAll('.sermon-bible-verse__num')].map((num) => num.textContent?.trim());
  await expect.poll(shown).toEqual(numbers);
});

test.each(['', '<p>가지치기하던 날입니다.</p>'])(
  'a new sermon that kept the type of the last one gets its points, above %j',
  async (content) => {
    await newInstallation();
    await openNewSermon();
    onTestFinished(() => dropOpenSermon('management'));
    await changeSermon(presentSermon()!.id, { sermon_type: 'multi-point', content });
    showOutline('management');
    render(<StructuredSermonEditor />, { wrapper: I18nProvider });
    const titles = await screen.findAllByRole('textbox', { name: /^\d대지 제목$/ });
    expect(titles).toHaveLength(3);
    fireEvent.change(titles[1]!, { target: { value: '열매를 맺으십시오' } });
    await saveSermonAsFinal();
    const saved = presentSermon()!.content;
    expect(saved).toContain('II. 열매를 맺으십시오');
    expect(saved).toContain(content.replace(/<.*?>/g, ''));
    expect(saved).not.toContain('III.');
  },
);

test('a field that somebody types in shows what the manuscript says meanwhile', async () => {
  await newInstallation();
  await openNewSermon();
  onTestFinished(() => dropOpenSermon('management'));
  const content = '<p>서론</p><p>첫말입니다.</p>';
  await changeSermon(presentSermon()!.id, { sermon_type: 'multi-point', content });
  showOutline('management');
  render(<StructuredSermonEditor />, { wrapper: I18nProvider });
  const field = await screen.findByRole<HTMLTextAreaElement>('textbox', { name: '서론' });
  fireEvent.change(field, { target: { value: '새 첫말입니다. ' } });
  expect(field.value).toBe('새 첫말입니다. ');
  await act(() => changeSermon(presentSermon()!.id, { content: content.replace('첫말', '다른 첫말') }));
  expect(field.value).toBe('다른 첫말입니다.');
});

test('above the outline stands how long the manuscript is with what was typed there', async () => {
  await newInstallation();
  await openNewSermon();
  onTestFinished(() => dropOpenSermon('management'));
  showOutline('management');
  const screenOfOutline = (
    <>
      <SermonStepBar />
      <StructuredSermonEditor />
    </>
  );
  render(screenOfOutline, { wrapper: I18nProvider });
  fireEvent.change(await screen.findByRole('textbox', { name: '서론' }), { target: { value: '초대장이 왔습니다.' } });
  expect(await screen.findByText('10자')).toBeTruthy();
});

import { fireEvent, render, screen } from '@testing-library/react';
import { expect, onTestFinished, test } from 'vitest';
import type { SermonRecord } from '../../api';
import { I18nProvider } from '../../platform/ui';
import { newInstallation } from '../../storage/testing';
import '../feature';
import { onThisDevice } from '../../platform/testing';
import { openNewSermon, syncContentFromFields } from '../open/lifeCycle';
import { changeSermon, dropOpenSermon, presentSermon } from '../open/openSermon';
import { skeletonChange } from '../open/sermonType';
import { splitPericopePoints } from '../outline/pericope';
import { contentAsText } from '../text';
import { MainPointCard } from './MainPointCard';

onThisDevice();

test.each([
  ['II. 대지', '대지'],
  ['II. 믿음', ''],
])('a press on the title "%s" selects "%s", so that typing keeps its numeral', (point, selected) => {
  const sermon = { id: 'a', sermon_type: 'multi-point', body: [{}, { point }] } as unknown as SermonRecord;
  render(<MainPointCard sermon={sermon} point={{ point }} index={1} />, { wrapper: I18nProvider });
  const field = screen.getByLabelText<HTMLInputElement>('2대지 제목');
  fireEvent.click(field);
  expect(field.value.slice(field.selectionStart ?? 0, field.selectionEnd ?? 0)).toBe(selected);
});

/** Into the outline of a new sermon with three points. */
async function typeTitles(titles: readonly string[]) {
  await newInstallation();
  await openNewSermon();
  onTestFinished(() => dropOpenSermon('management'));
  await changeSermon(presentSermon()!.id, { ...skeletonChange({}, 'multi-point'), content: '' });
  const sermon = presentSermon() as SermonRecord;
  const points = sermon.body as Record<string, unknown>[];
  render(
    points.map((point, index) => <MainPointCard key={index} {...{ sermon, point, index }} />),
    { wrapper: I18nProvider },
  );
  for (const [index, value] of titles.entries())
    fireEvent.change(screen.getByLabelText(`${index + 1}대지 제목`), { target: { value } });
}

test('a title pasted with its numeral over the words behind it has one numeral', async () => {
  await typeTitles(['I. 닫힌 문', 'II. II. 두드림']);
  expect(presentSermon()?.body).toMatchObject([{}, { point: 'II. 두드림' }, {}]);
});

test('a title typed with its number behind the numeral has the numeral alone', async () => {
  await typeTitles(['I. 1) 닫힌 문', 'II. 2. 두드림', 'III. 3.1 운동']);
  expect(presentSermon()?.body).toMatchObject([
    { point: 'I. 닫힌 문' },
    { point: 'II. 두드림' },
    { point: 'III. 3.1 운동' },
  ]);
});

test('a point whose title is deleted behind its numeral has no title, and no heading in the manuscript', async () => {
  await typeTitles(['I. 기도하라', 'II. 감사하라', 'III. ']);
  expect(presentSermon()?.body).toMatchObject([{}, {}, { point: '' }]);
  await syncContentFromFields();
  expect(contentAsText(presentSermon()?.content)).not.toContain('III.');
});

test('a title typed without its numeral still heads a point of the manuscript', async () => {
  await typeTitles(['닫힌 문', 'II. 두드림', '3. I will open']);
  await syncContentFromFields();
  const written = splitPericopePoints(contentAsText(presentSermon()?.content));
  expect(written.map((point) => point.split('\n')[0])).toEqual(['I. 닫힌 문', 'II. 두드림', 'III. I will open']);
});

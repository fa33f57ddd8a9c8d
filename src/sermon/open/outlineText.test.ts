// What the fields of 구조 keep of their own, and what becomes of those that older sermons have.
import { beforeAll, describe, expect, onTestFinished, test, vi } from 'vitest';
import type { SermonRecord } from '../../api';
import { newInstallation } from '../../storage/testing';
import '../feature';
import { saveSermon } from '../records/sermons';
import { type Desk, sitAtDesk } from '../testing';

vi.mock('../../platform/runtime/serverAddress', async (original) => ({
  ...(await original<object>()),
  isStandaloneMode: () => true,
}));

beforeAll(newInstallation);

let count = 0;

async function open(sermon: Partial<SermonRecord>): Promise<Desk> {
  const id = `sermon-${++count}`;
  await saveSermon({ id, title: id, ...sermon });
  const desk = await sitAtDesk(id);
  onTestFinished(desk.leave);
  return desk;
}

const paragraphs = (...lines: string[]) => lines.map((line) => `<p>${line}</p>`).join('');

test('a space that is put right in 구조 is right in the manuscript', async () => {
  const desk = await open({
    content: '<p>서론</p><p>그 날 <strong>우리는</strong> 함께있었습니다.</p>',
    sermon_type: 'one-point',
  });
  desk.show('fields');
  desk.fill('introduction', '그날 우리는 함께 있었습니다.');
  expect(desk.manuscript()).toBe('<p>서론</p><p>그날 <strong>우리는</strong> 함께 있었습니다.</p>');
});

describe('the picture of a point', () => {
  const sermon = {
    sermon_type: 'multi-point',
    content: paragraphs(
      'I. 마음 들여 일하기',
      '백성에게 한뜻이 생겼습니다.',
      'II. 밤에도 지키기',
      '파수꾼은 섰습니다.',
    ),
    body: [{ point: 'I. 마음 들여 일하기', illustration_image: 'data:,wall' }],
  };
  const picturesOf = (desk: Desk) => {
    desk.show('fields');
    const pictures = desk.pictures();
    desk.show('manuscript');
    return pictures;
  };

  test('stays while the title is typed anew', async () => {
    const desk = await open(sermon);
    desk.replace('마음 들여 일하기', '');
    for (const letter of '한마음으로') {
      desk.press(letter);
      await desk.save();
      expect(picturesOf(desk)).toEqual(['data:,wall', '']);
    }
  });

  test('goes along when another point is written above', async () => {
    const desk = await open(sermon);
    desk.replace('II. 밤에도', 'III. 밤에도');
    desk.replace('I. 마음 들여', 'I. 기도로 시작하기\n먼저 기도했습니다.\nII. 마음 들여');
    expect(picturesOf(desk)).toEqual(['', 'data:,wall', '']);
  });
});

describe('an older sermon, whose fields were stored beside its manuscript,', () => {
  const older = (lines: string[], introduction: string, sections: string[], conclusion: string) => {
    const sub_points = sections.map((section_content) => ({ title: '', minor_points: [''], section_content }));
    return {
      sermon_type: 'one-point',
      content: paragraphs(...lines),
      introduction,
      body: [{ point: '', sub_points }],
      conclusion,
    };
  };
  const shownIn = (desk: Desk) => {
    desk.show('fields');
    return desk.fields().flatMap(({ text }) => text || []);
  };

  test.each(['구조', '원고'])('loses no word when it is edited in %s first', async (side) => {
    const sermon = older(
      ['서론', '원고의 첫말입니다.', '결론', '원고의 끝말입니다.'],
      '칸에만 있던 첫말입니다.',
      ['칸에만 있던 글입니다.'],
      '원고의 끝말입니다.',
    );
    const desk = await open({ ...sermon, earlier_texts: [{ content: '<p>지난번 원고입니다.</p>' }] });
    if (side === '원고') desk.replace('원고의 첫말', '원고의 새 첫말');
    desk.show('fields');
    desk.fill('conclusion', '새로 맺는 말입니다.');
    expect(desk.manuscript()).toContain('<p>결론</p><p>새로 맺는 말입니다.</p>');
    await desk.bringBackEarlierText();
    expect(desk.manuscript()).toContain('지난번 원고입니다.');
    await desk.bringBackEarlierText();
    for (const words of ['칸에만 있던 첫말', '칸에만 있던 글']) expect(desk.manuscript()).toContain(words);
  });

  test('shows nothing that was deleted in 원고, also where its heading went too', async () => {
    const lines = ['서론', '첫말입니다.', '가운데 글입니다.', '결론', '끝말입니다.'];
    const desk = await open(older(lines, '첫말입니다.', ['가운데 글입니다.'], '끝말입니다.'));
    expect(shownIn(desk)).toEqual(['첫말입니다.', '가운데 글입니다.', '끝말입니다.']);
    desk.show('manuscript');
    for (const line of ['결론', '끝말입니다.', '가운데 글입니다.']) desk.remove(line);
    expect(shownIn(desk)).toEqual(['첫말입니다.']);
  });

  test('gets more text for a section where that stands, also without a heading', async () => {
    const lines = ['서론', '첫말입니다.', '가운데 글입니다.', '다음 글입니다.', '결론', '끝말입니다.'];
    const desk = await open(older(lines, '첫말입니다.', ['가운데 글입니다.', '다음 글입니다.'], '끝말입니다.'));
    desk.show('fields');
    const { name, text } = desk.fields().find((field) => field.text === '가운데 글입니다.')!;
    desk.fill(name, `${text}\n더한 글입니다.`);
    expect(desk.manuscript()).toBe(paragraphs(...lines.toSpliced(3, 0, '더한 글입니다.')));
  });
});

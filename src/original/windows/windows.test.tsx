import { act, fireEvent, render, screen } from '@testing-library/react';
import { createRef, type ReactNode } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { moduleFile } from '../../modules/testing';
import { pickLocalFiles } from '../../platform';
import { Dialog, I18nProvider } from '../../platform/ui';
import { StrongsWordPopover, type StrongsWordPopoverHandle } from '../popover/StrongsWordPopover';
import { FormattedStudyBody } from '../StudyText';
import { SMALL_LEXICON, serveBibleFiles } from '../testing/bibleFiles';
import { OfflineOriginalLanguageProvider } from './OfflineOriginalLanguageProvider';
import { SermonOriginalLangFloatingModal } from './SermonOriginalLangFloatingModal';

vi.mock('../../platform/files/pickFiles', async (real) => ({ ...(await real()), pickLocalFiles: vi.fn() }));

const PATIENT = { timeout: 60_000 };
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const pressEscape = () => fireEvent.keyDown(document.body, { key: 'Escape' });

beforeEach(() => {
  serveBibleFiles({
    ...SMALL_LEXICON,
    'bethlehem-greek-tagged/chapters/요한일서/4.json': [{ verse: 8, words: [{ word: 'ἀγάπην', strong: 'G26' }] }],
  });
});

test("a number in a study text opens its entry, where the user's own dictionary can be linked", PATIENT, async () => {
  render(
    <OfflineOriginalLanguageProvider>
      <FormattedStudyBody text="사랑 G26 입니다" fontSize={14} />
    </OfflineOriginalLanguageProvider>,
    { wrapper: I18nProvider },
  );
  press('G0026');
  await screen.findByText('내어 주는 사랑', {}, PATIENT);
  vi.mocked(pickLocalFiles).mockResolvedValue([
    await moduleFile({ code: 'mine', category: 'dictionary' }, { text: '내 사전의 풀이' }),
  ]);
  press('스트롱 사전 파일 불러오기');
  await screen.findByText('내 사전의 풀이', {}, PATIENT);
  await screen.findByText('G0026 · 코드: mine.kvmodule', {}, PATIENT);
});

test('the explanation of a word stays open under a question that it asks, and closes at a press beside it', async () => {
  const popover = createRef<StrongsWordPopoverHandle>();
  const page = (question?: ReactNode) => (
    <>
      <p>본문</p>
      <StrongsWordPopover ref={popover} />
      {question}
    </>
  );
  const { rerender } = render(page(), { wrapper: I18nProvider });
  act(() => popover.current?.openForWords([{ word: 'ἀγάπη', strong: 'G26' }]));
  const explanation = await screen.findByRole('dialog', { name: "Strong's" }, PATIENT);
  rerender(
    page(
      <Dialog title="이미 있는 자료" onClose={() => {}}>
        덮어쓰기
      </Dialog>,
    ),
  );
  fireEvent.mouseDown(screen.getByText('덮어쓰기'));
  expect(explanation.isConnected).toBe(true);
  fireEvent.mouseDown(screen.getByText('본문'));
  expect(explanation.isConnected).toBe(false);
}, 60_000);

test('Escape goes to the topmost window alone, and unpins before it closes', PATIENT, async () => {
  localStorage.setItem('halvenmoor.sermonOriginalLang.window', JSON.stringify({ x: 0, y: 0, w: 9000, h: 9000 }));
  const onClose = vi.fn();
  render(<SermonOriginalLangFloatingModal open onClose={onClose} reference="요한1서 4:8" lang="gr" title="원문" />, {
    wrapper: I18nProvider,
  });
  expect(screen.getByRole('dialog').style).toMatchObject({ left: '8px', top: '8px', width: `${innerWidth - 16}px` });
  fireEvent.click(await screen.findByText('ἀγάπην', {}, PATIENT));
  await screen.findByRole('dialog', { name: "Strong's" }, PATIENT);
  pressEscape();
  expect(screen.getAllByRole('dialog')).toHaveLength(1);
  press('이 위치에 고정 (최상위 표시)');
  pressEscape();
  expect(onClose).not.toHaveBeenCalled();
  pressEscape();
  expect(onClose).toHaveBeenCalledOnce();
});

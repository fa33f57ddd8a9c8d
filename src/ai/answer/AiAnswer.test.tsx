import { fireEvent, render, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { aiAnswerToPlainText, parseChatTranscript, stripTagsExceptBold } from '../answerText';
import { renderAiAnswer, renderBookAnswer } from './AiAnswer';
import { textWithTabs } from './WithTables';

test('an answer keeps its text, and its pages and pictures become controls', () => {
  const onPage = vi.fn();
  const { container } = render(
    renderAiAnswer(
      '<천로역정> &amp; a < b **[p. 12)**<img src=x onerror=alert(1)>\n\n[GENERATE_IMAGE:  등대 ] 끝',
      onPage,
    ),
  );
  expect(container.textContent).toMatch(/^<천로역정> & a < b PAGE 12.*"등대".*끝$/);
  expect(container.querySelector('img')).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'PAGE 12' }));
  expect(onPage).toHaveBeenCalledWith(12);
});

test('a citation leads to its book and page', () => {
  const onCitation = vi.fn();
  render(<div>{renderBookAnswer('See [Gospel of John, Page 12] and [p.3].', onCitation)}</div>);
  for (const name of ['Gospel of .. P.12', 'P.3']) fireEvent.click(screen.getByRole('button', { name }));
  expect(onCitation.mock.calls).toEqual([
    [12, 'Gospel of John'],
    [3, null],
  ]);
});

test.each([
  ['[Page 47, Page 48]', 'P.47 P.48', [47, 48], [null, null]],
  ['[Page 47, 49].', 'P.47 P.49.', [47, 49], [null, null]],
  ['[Pages 47–48]', 'P.47–P.48', [47, 48], [null, null]],
  ['[천로역정, Page 12, 13]', '천로역정 P.12 천로역정 P.13', [12, 13], ['천로역정', '천로역정']],
  ['[천로역정, Page 12; 1984, Page 30]', '천로역정 P.12 1984 P.30', [12, 30], ['천로역정', '1984']],
  ['[1] [로마서 8:28]', '[1] [로마서 8:28]', [], []],
])('each page of %s can be opened', (answer, shown, pages, titles) => {
  const onCitation = vi.fn();
  const { container } = render(<div>{renderBookAnswer(answer, onCitation)}</div>);
  expect(container.textContent).toBe(shown);
  for (const button of screen.queryAllByRole('button')) fireEvent.click(button);
  expect(onCitation.mock.calls).toEqual(pages.map((page, at) => [page, titles[at]]));
});

test('a table in an answer from books is one, and the citations in it lead to their pages', () => {
  const onCitation = vi.fn();
  const answer = '두 책을 견주면:\n\n| 책 | **기도** |\n|:---|:---|\n| 천로역정 | 길에서 드린다 [천로역정, Page 12] |';
  const { container } = render(<div>{renderBookAnswer(answer, onCitation)}</div>);
  expect(screen.getAllByRole('columnheader').map(({ textContent }) => textContent)).toEqual(['책', '기도']);
  fireEvent.click(within(screen.getByRole('table')).getByRole('button', { name: '천로역정 P.12' }));
  expect(onCitation).toHaveBeenCalledWith(12, '천로역정');
  expect(container.textContent).not.toContain('|');
});

test('saved texts are read in the forms in which they were stored', () => {
  expect(parseChatTranscript(JSON.stringify(JSON.stringify([{ content: 'a<br>b' }])))).toEqual([
    { role: 'assistant', content: 'a\nb' },
  ]);
  expect(['[]', '{}', '[null]', '[{'].flatMap(parseChatTranscript)).toEqual([]);
  expect(stripTagsExceptBold('<i>a</i> <b>b</b> <천로역정>')).toBe('a <b>b</b> <천로역정>');
});

test('an answer is copied without the bars of its tables', () => {
  const answer = '두 아들입니다.\n\n| 아들 | **있던 곳** |\n|---|:---:|\n| 작은 | 먼 나라 |\n\n| 한 줄 |';
  expect(textWithTabs(aiAnswerToPlainText(answer))).toBe('두 아들입니다.\n\n아들\t있던 곳\n작은\t먼 나라\n\n| 한 줄 |');
});

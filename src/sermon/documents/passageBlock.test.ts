import { expect, test } from 'vitest';
import { onePointTemplate } from '../outline/onePointText';
import { buildPericopeOutlineTemplate } from '../outline/pericope';
import { renderManuscriptText } from './manuscriptHtml';
import {
  PassageMarkerError,
  reinsertPassage,
  replaceFullSermonSection,
  restoreHiddenPassage,
  visibleManuscript,
} from './passageBlock';
import { PASSAGE_END, PASSAGE_START } from './passageRanges';
import { isOutlineScaffoldOnly } from './scaffolding';

const BLOCK = `${PASSAGE_START}<p>태초에</p>${PASSAGE_END}`;
const TAGGED = '[본문]\n\n창 1:1\n\n[제목]\n\n창조\n\n1 태초에\n2 땅이\n\n[시작기도]\n\n글';

test.each([
  ['a marked block', `${BLOCK}<p>글</p>`, '<p>글</p>'],
  [
    'an older box',
    '<h2>창 1</h2><div style="border-left: 4px solid #10b981"><div>태초에</div></div><p>글</p>',
    '<p>글</p>',
  ],
  ['tagged text', TAGGED, '[제목]\n\n창조\n\n[시작기도]\n\n글'],
  ['rendered text', renderManuscriptText(TAGGED), renderManuscriptText('[제목]\n창조\n[시작기도]\n글')],
  ['a tag with none after it', '[본문]\n\n창 1:1\n1 태초에\n\n글\n1. 믿음', '글\n1. 믿음'],
  [
    'a heading with none after it',
    renderManuscriptText('[본문]\n창 1:1\n1 태초에\n글\n3 빛이'),
    renderManuscriptText('글\n3 빛이'),
  ],
])('the passage in %s is hidden, and is back in its place after an edit', (_, content, visible) => {
  expect(visibleManuscript({ content })).toBe(visible);
  const edit = (text: string) => text.replace('글', '고친 글');
  expect(reinsertPassage(content, edit(visible))).toBe(edit(content));
  expect(reinsertPassage(content, content)).toBe(content);
});

test('a save puts back the stored passage or a new one, and is refused with broken markers', () => {
  const original = { id: 'a', content: `${BLOCK}<p>글</p>`, bible_text: '태초에' };
  const [edited, hidden] = [
    { id: 'a', content: '<p>글</p>', bible_text: '' },
    { original, visibleContent: '<p>글</p>' },
  ];
  expect(restoreHiddenPassage(edited, hidden)).toEqual(original);
  expect(restoreHiddenPassage(edited, hidden, { passage: '<p>새</p>', fields: { bible_text: '새' } })).toMatchObject({
    content: '<p>새</p><p>글</p>',
    bible_text: '새',
  });
  const broken = { ...original, content: `<p>앞</p>${PASSAGE_START}<p>뒤</p>` };
  expect(visibleManuscript(broken)).toBe('<p>앞</p>');
  expect(() => restoreHiddenPassage(edited, { original: broken, visibleContent: '<p>앞</p>' })).toThrow(
    PassageMarkerError,
  );
});

test("a template is replaced, an outline of one's own is not", () => {
  const korean = onePointTemplate();
  localStorage.setItem('halvenmoor_app_locale', 'en');
  expect(
    [korean, onePointTemplate(), renderManuscriptText(buildPericopeOutlineTemplate())].map(isOutlineScaffoldOnly),
  ).toEqual([true, true, true]);
  expect(['A. 부르심에 응답하라', '<h4>A. Hook</h4><p>글</p>'].map(isOutlineScaffoldOnly)).toEqual([false, false]);
  expect(replaceFullSermonSection(`<p>서론</p>${BLOCK}`, '<p>새</p>')).toBe(`${BLOCK}<p>새</p>`);
  expect(replaceFullSermonSection('[설교전문]\n옛\n[마침기도]\n아멘', '새')).toBe(
    '[설교전문]\n\n새\n\n[마침기도]\n아멘',
  );
});

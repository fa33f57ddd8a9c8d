import { expect, test } from 'vitest';
import { onePointTemplate } from '../outline/onePointText';
import { buildPericopeOutlineTemplate } from '../outline/pericope';
import { PASSAGE_END, PASSAGE_START } from '../text/manuscriptBlocks';
import { followTitle, replaceFullSermonSection } from './fullSermonSection';
import { renderManuscriptText } from './manuscriptHtml';
import { isOutlineScaffoldOnly } from './scaffolding';

const BLOCK = `${PASSAGE_START}<p>태초에</p>${PASSAGE_END}`;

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

test('a new title also stands where a draft repeated the old one, and nowhere else', () => {
  const draft = (title: string) =>
    `<h2>[제목]</h2><p class="sermon-body-paragraph">${title}</p><h2>[설교전문]</h2><p>A&lt;B "왜?"라는 물음</p>`;
  const sermon = { title: '은혜 & 평강', content: draft('A&lt;B "왜?"라는 물음') };
  expect(followTitle(sermon, 'A<B "왜?"라는 물음 ')).toBe(draft('은혜 &amp; 평강'));
  expect(followTitle({ ...sermon, content: draft('내 제목') }, 'A<B "왜?"라는 물음')).toBe(draft('내 제목'));
});

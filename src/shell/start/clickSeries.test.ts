import { beforeAll, expect, onTestFinished, test } from 'vitest';
import { keepClicksOnTheirScreen } from './clickSeries';

beforeAll(() => keepClicksOnTheirScreen());

const click = (element: Element | null, detail: number) => {
  for (const type of ['mousedown', 'mouseup', 'click'])
    element?.dispatchEvent(new MouseEvent(type, { bubbles: true, cancelable: true, detail }));
};

const PAGE = `
  <main>
    <ul><li id="row"><button id="first">지우기</button></li><li><button id="other">지우기</button></li></ul>
  </main>
  <div id="layer" role="dialog"><button id="answer">확인</button></div>`;

test.each([
  { name: 'the same button', first: '#first', next: '#first', presses: true, change() {} },
  {
    name: 'the next row, which moved up',
    first: '#first',
    next: '#other',
    presses: true,
    change: () => document.querySelector('#row')?.remove(),
  },
  {
    name: 'a new screen',
    first: '#first',
    next: '#new',
    presses: false,
    change: () => {
      document.querySelector('main')!.innerHTML = '<section><button id="new">AI 분석</button></section>';
    },
  },
  {
    name: 'the text of a new screen',
    first: '#first',
    next: '#new',
    presses: false,
    change: () => {
      document.querySelector('main')!.innerHTML = '<section><p id="new">여기에 설교를 쓰세요.</p></section>';
    },
  },
  {
    name: 'what lay under a dialog',
    first: '#answer',
    next: '#first',
    presses: false,
    change: () => document.querySelector('#layer')?.remove(),
  },
])('the further clicks of a series press $name: $presses', ({ first, next, presses, change }) => {
  document.body.innerHTML = PAGE;
  let pressed = '';
  document.body.onclick = ({ target }) => {
    pressed = `#${(target as Element).id}`;
  };
  onTestFinished(() => {
    document.body.onclick = null;
  });
  click(document.querySelector(first), 1);
  expect(pressed).toBe(first);
  change();
  pressed = '';
  click(document.querySelector(next), 2);
  expect(pressed).toBe(presses ? next : '');
  click(document.querySelector(next), 1);
  expect(pressed).toBe(next);
});

import { expect, test } from 'vitest';
import { findReadAloudElement, readAloudDomText, readAloudSelectionText } from './readAloudMarkup';

const KEY = 'research-local:"1"]';

function show(content: string) {
  document.body.innerHTML = `<p id="outside">outside</p><div id="body"><button>Play</button><div data-read-aloud-content>${content}</div></div>`;
  document.getElementById('body')?.setAttribute('data-read-aloud-playback-key', KEY);
}

function select(id: string, start: number, end: number) {
  const text = document.getElementById(id)?.firstChild;
  if (!text) throw new Error('nothing to select');
  const range = document.createRange();
  range.setStart(text, start);
  range.setEnd(text, end);
  getSelection()?.removeAllRanges();
  getSelection()?.addRange(range);
}

test('finds a body by its key and reads its text alone', () => {
  show('<p>In the  beginning</p>');
  expect(findReadAloudElement(KEY)?.id).toBe('body');
  expect(readAloudDomText(KEY)).toBe('In the beginning');
  expect([findReadAloudElement('other'), findReadAloudElement(null), readAloudDomText('')]).toEqual([null, null, null]);
});

test('takes a selection of two characters or more inside the body', () => {
  show('<p id="inside">In the beginning</p>');
  select('inside', 0, 6);
  expect(readAloudSelectionText(KEY)).toBe('In the');
  select('inside', 0, 1);
  expect(readAloudSelectionText(KEY)).toBeNull();
  select('outside', 0, 5);
  expect(readAloudSelectionText(KEY)).toBeNull();
});

test('takes what is selected in a text field of the body', () => {
  show('<textarea id="field">In the beginning</textarea>');
  const field = document.querySelector('textarea');
  field?.focus();
  field?.setSelectionRange(3, 16);
  expect(readAloudSelectionText(KEY)).toBe('the beginning');
});

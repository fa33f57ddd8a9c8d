/*
 * Checks that the style block lands right behind the first head tag, however it is spelled, or at
 * the very start without one.
 */
import { expect, test } from 'vitest';
import { withDocumentFontFace } from './documentFontFace';

test.each([
  ['<HEAD lang="ko"><title>a</title></HEAD><head>', '<HEAD lang="ko">§<title>a</title></HEAD><head>'],
  ['<header>a</header>', '§<header>a</header>'],
])('declares the typeface in %s', (html, expected) => {
  // The marker § stands for the whole block, so the expected strings show only its place;
  // `<header>` must not count as a head.
  const block = /<style data-hv-font-face>@font-face\{[^<]*Pretendard[^<]*\.woff2[^<]*<\/style>/g;
  expect(withDocumentFontFace(html).replace(block, '§')).toBe(expected);
});

import { expect, test } from 'vitest';
import { quietStyle } from './safeHtml';

test.each([
  ['color: red; background: url(https://evil.example/a.png); margin: 0', 'color: red; margin: 0'],
  ["background-image:url( '//evil.example')", ''],
  ['background: u\\72l(https://evil.example); color: red', ' color: red'],
  ['background: u/**/rl(https://evil.example); color: red', ' color: red'],
  ['background: url(data:image/png;base64,AAAA)', 'background: url(data:image/png;base64,AAAA)'],
  ["font-family: '\\BC14\\D0D5'", "font-family: '\\BC14\\D0D5'"],
])('of the style "%s" stays "%s"', (style, kept) => expect(quietStyle(style)).toBe(kept));

import { expect, test, vi } from 'vitest';
import { parsePassageReference } from '../references';
import { readPassageRows } from './passageRows';

vi.mock('../bundles/builtInBibles', () => ({
  getChapterVerses: async () =>
    ['지존자여', '(앞절과 동일)', '(앞절과 동일)', '여호와여'].map((text, index) => ({ verse: index + 1, text })),
}));

test.each([
  ['시편 92:1-2', ['1 지존자여', '2 (앞절과 동일)']],
  ['시편 92:2-3', ['2 지존자여', '3 (앞절과 동일)']],
  ['시편 92:3-4', ['3 지존자여', '4 여호와여']],
])('%s never begins with a note on a verse that it does not show', async (text, lines) => {
  const { rows } = await readPassageRows('krv', parsePassageReference(text)!);
  expect(rows.map(({ verse, text }) => `${verse} ${text}`)).toEqual(lines);
});

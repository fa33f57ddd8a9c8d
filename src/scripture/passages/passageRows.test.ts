import { expect, test, vi } from 'vitest';
import { parsePassageReference } from '../references';
import { readPassageRows } from './passageRows';

const NOTES: Record<string, string> = { krv: '(앞절과 동일)', kjv: '(1–3)' };

vi.mock('../bundles/builtInBibles', () => ({
  getChapterVerses: async (code: string) =>
    ['지존자여', NOTES[code], NOTES[code], '여호와여'].map((text, index) => ({ verse: index + 1, text })),
}));

test.each([
  ['krv', '시편 92:1-2', ['1 지존자여', '2 (앞절과 동일)']],
  ['krv', '시편 92:2-3', ['2 지존자여', '3 (앞절과 동일)']],
  ['krv', '시편 92:3-4', ['3 지존자여', '4 여호와여']],
  ['kjv', '시편 92:1-2', ['1 지존자여', '2 (1–3)']],
  ['kjv', '시편 92:3-4', ['3 지존자여', '4 여호와여']],
])('%s: %s never begins with a note on a verse that it does not show', async (code, text, lines) => {
  const { rows } = await readPassageRows(code, parsePassageReference(text)!);
  expect(rows.map(({ verse, text }) => `${verse} ${text}`)).toEqual(lines);
});

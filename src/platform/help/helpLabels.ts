/** "3 / 12": where a list stands, not a part of its name. */
const COUNTER = /\d+\s*\/\s*\d+/g;
const TRAILING_COUNTER = /\s*\d+\s*\/\s*\d+\s*$/;

/** Makes the labels of one control equal, however they are set: "핵심 구절 [3/7]" is "핵심구절". */
export const normalizeHelpLabel = (label: string): string =>
  label
    .replace(COUNTER, '')
    .replace(/[\s「」"'“”()（）[\]{}]/g, '')
    .toLowerCase();

/** The name of a control whose text may go on with a hint or a counter. */
export const firstLabelLine = (text: string): string =>
  (text.trim().split('\n', 1)[0] ?? '').replace(TRAILING_COUNTER, '').trim();

/** The point of "Ch. 15" ends no sentence. */
export const firstHelpSentence = (text: string): string =>
  (text.split(/\n|\.(?!\s*\d)/, 1)[0] ?? '').replace(TRAILING_COUNTER, '').trim() || text;

/** A text that stays on the screen: a function says it anew when the app's language changes. */
export type Words = string | (() => string);

export const wordsNow = (words: Words = ''): string => (typeof words === 'function' ? words() : words);

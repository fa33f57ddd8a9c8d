/**
 * An answer without the thoughts before it. Some models are made to think by their prompt, and close with a tag that
 * they never opened.
 */
export const withoutThoughts = (answer: string): string => answer.replace(/^.*<\/think>\s*/is, '');

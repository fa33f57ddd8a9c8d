export const PASSAGE_HEADING = 'bible-passage-heading';

/** From the heading of the passage the arrow and page keys scroll the text, and Tab leads into it. */
export const focusPassage = (): void => document.getElementById(PASSAGE_HEADING)?.focus({ preventScroll: true });

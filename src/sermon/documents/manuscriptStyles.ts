import { VERSE_LINE_STYLES } from '../../scripture';
import { HYMN_ROW_STYLES } from '../text/hymns';

/** `:where` adds no weight, so the rules of verse lines and hymn rows hold inside a preview too. */
const IN = ':where(.sermon-manuscript-preview)';

/** The look of a manuscript on paper: in Word, PDF and print. Gaps to write in stay as wide as in the editor. */
export const MANUSCRIPT_PREVIEW_STYLES = `
${IN} { color: #000; font-size: 11pt; line-height: 1.6; overflow-wrap: anywhere; }
${IN} p { margin: 0 0 0.6em; font-size: 11pt; font-weight: 500; line-height: 1.6; text-align: justify; }
${IN} :is(h1, h2, h3, h4, p, li, td, th) { white-space: pre-wrap; }
${IN} :is(h1, h2, h3, h4) { break-after: avoid; line-height: 1.4; }
${IN} h1 { margin: 1.4em 0 0.6em; font-size: 16pt; text-align: start; }
${IN} .sermon-tag-heading { margin: 1.4em 0 0.6em; padding-bottom: 0.2em; border-bottom: 1px solid #d1d5db; color: #1F4E78; font-size: 14pt; font-weight: 800; }
${IN} :is(.sermon-section-heading, .sermon-point-heading) { margin: 1.2em 0 0.5em; padding-left: 0.6em; border-left: 4px solid #4f46e5; color: #312e81; font-size: 12.5pt; font-weight: 800; }
${IN} .sermon-point-heading--green { border-left-color: #059669; color: #065f46; }
${IN} h4 { margin: 1em 0 0.4em; padding-left: 0.6em; border-left: 3px solid #4f46e5; color: #1e3a5f; font-size: 11pt; font-weight: 700; }
${IN} .sermon-numbered-item { margin-left: 1rem; color: #334155; font-weight: 600; }
${IN} .sermon-illustration-box { margin: 0.8em 0; padding: 0.6em 0.9em 0.1em; border-left: 4px solid #d97706; border-radius: 8px; background: #fdf6ec; }
${IN} .sermon-illustration-label { color: #b45309; font-style: italic; font-weight: 700; }
${IN} table { border-collapse: collapse; }
${IN} :is(td, th) { padding: 0.2em 0.5em; border: 1px solid #9ca3af; }
${VERSE_LINE_STYLES}
${HYMN_ROW_STYLES}`;

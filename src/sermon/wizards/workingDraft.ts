/*
 * Turns an approved big idea into one HTML section for the manuscript. Values pass through read,
 * which flattens and trims them, and are then escaped before they are set between tags. Fields
 * that the approval lacks are in several places filled from the project, and a labelled line
 * without any value is left out.
 */
import { bigIdeaTexts } from '../../i18n';
import { escapeHtml, type Fields, isPlainObject, listOf, trimmedTextOf } from '../../platform';
import { BIG_IDEA_DRAFT_BLOCK_ID } from '../open/methodResults';
import { type BigIdeaProject, flattenToText } from '../outline';

const read = (value: unknown) => flattenToText(value).trim();
const textsIn = (value: unknown) => listOf(value).map(read).filter(Boolean);

/** What an approved big idea puts into the manuscript: the idea, and an outline with room to write. */
export function buildBigIdeaDraftHtml(
  project: BigIdeaProject,
  approved: Fields,
  passage: string,
  language: string,
): string {
  // Any language but Korean gets the English labels.
  const t = bigIdeaTexts(language === 'ko' ? 'ko' : 'en').draft;
  const safe = (value: unknown) => escapeHtml(read(value));
  const labelled = (label: string, ...values: unknown[]) => {
    // The first value that isn't empty wins, so the order of the arguments is the order of
    // preference: approved before project.
    const value = values.map(safe).find(Boolean);
    return value ? `<p><strong>${label}:</strong> ${value}</p>` : '';
  };
  const points = textsIn(approved.main_points);
  // Without main points the big idea itself becomes the only point. Two points give the headings
  // "1." and "2.", each followed by three labels with a writing prompt. Blank points are dropped
  // beforehand, so the numbers have no gaps.
  const outline = (points.length ? points : [trimmedTextOf(approved.big_idea)]).flatMap((point, at) => [
    `<h3>${at + 1}. ${safe(point)}</h3>`,
    ...[t.explanation, t.illustration, t.application].map(
      (label) => `<p><strong>${label}</strong></p><p>${t.writingPrompt}</p>`,
    ),
  ]);
  const questions = approved.developmental_questions || project.developmentalQuestions;
  // The questions are grouped under keys; the groups are joined in their order and the keys are
  // not shown.
  const development = isPlainObject(questions) ? Object.values(questions).flatMap(textsIn) : [];
  // Parts may be an empty string, or 0 when there are no questions; the filter at the end removes
  // both, so that no stray "0" gets into the text.
  return [
    `<section data-halvenmoor-block="${BIG_IDEA_DRAFT_BLOCK_ID}">`,
    `<h1>${t.title}</h1>`,
    labelled(t.passage, passage, project.pericope),
    `<h2>${t.bigIdea}</h2><blockquote><p>${safe(approved.big_idea)}</p></blockquote>`,
    labelled(t.subject, approved.big_idea_subject),
    labelled(t.complement, approved.big_idea_complement),
    labelled(t.exegetical, approved.exegetical_idea, project.selectedExegeticalIdea?.exegeticalIdea),
    labelled(t.homiletical, approved.homiletical_idea, project.selectedHomileticalIdea?.homileticalIdea),
    labelled(t.purpose, approved.purpose_statement, project.purposeStatement?.fullStatement),
    `<h2>${t.outline}</h2>`,
    ...outline,
    labelled(t.audienceApplication, approved.audience_application, project.theologicalPrinciple?.modernApplication),
    development.length &&
      `<h2>${t.development}</h2><ul>${development.map((question) => `<li><p>${safe(question)}</p></li>`).join('')}</ul>`,
    '</section>',
  ]
    .filter(Boolean)
    .join('\n');
}

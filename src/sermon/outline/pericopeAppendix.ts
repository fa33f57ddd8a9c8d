import { methodStudyTexts, pericopeAppendixTexts } from '../../i18n';
import {
  type AppLocale,
  type Fields,
  isPlainObject,
  listOf,
  sanitizeFilename,
  saveTextFile,
  trimmedTextOf,
} from '../../platform';
import { ROMAN_NUMERAL, toRomanNumeral } from '../text/headings';
import { joinParagraphs } from '../text/paragraphs';
import { flattenToText, normalizePericopeProject, type PericopeProject, type ProjectItem } from './methodProjects';

const text = (value: unknown) => flattenToText(value).trim();
const lines = (...parts: unknown[]) => parts.filter(Boolean).join('\n');
const fieldLine = (label: string, value: unknown) => text(value) && `${label}: ${text(value)}`;
const itemsOf = (value: unknown) => listOf(value).filter(isPlainObject);

/** The research of a pericope project as plain text. */
export function buildPericopeResearchAppendix(given: unknown, language: AppLocale = 'ko'): string {
  const project = normalizePericopeProject(given);
  const t = pericopeAppendixTexts(language);
  const { field } = t;
  const { pericopeBoundary: boundary, genre, bookContext: book, adjacentContext: adjacent } = project;
  const { christiconicGoal: goal, validation, evaluation, pericopalTheologyCandidates: candidates = [] } = project;
  const theology = project.selectedPericopalTheology ?? candidates[0];
  const listed = (items: unknown, line: (item: ProjectItem, number: number) => string, between = '\n') =>
    itemsOf(items)
      .map((item, at) => line(item, at + 1).trimEnd())
      .join(between);
  const tagged = (tag: unknown, rest: string) => (text(tag) ? `[${text(tag)}] ${rest}` : rest);
  const withRef = ({ ref, content }: ProjectItem) => tagged(ref, text(content));
  const after = (sign: string, value: unknown, end = '') => text(value) && sign + text(value) + end;

  const moveText = (move: ProjectItem, number: number) =>
    lines(
      `${toRomanNumeral(Number(move.order) || number)}. ${text(move.heading) || text(move.claim)}`,
      fieldLine(`  ${field.text}`, move.textRange),
      fieldLine(`  ${field.demonstration}`, move.textualDemonstration),
      fieldLine(`  ${field.theology}`, move.theologicalMeaning),
      fieldLine(`  ${field.illustration}`, move.illustration),
      fieldLine(`  ${field.application}`, move.application),
      fieldLine(`  ${field.transition}`, move.transition),
    );
  const candidateText = ({ totalScore, statement, divineDemand }: ProjectItem, number: number) =>
    lines(
      `${number}. (${text(totalScore) || '?'}) ${text(statement)}`,
      fieldLine(`   ${t.divineDemand}`, divineDemand),
    );

  const sections: [label: string, body: unknown][] = [
    [t.pericope, project.pericope],
    [
      t.boundary,
      lines(
        fieldLine(field.status, boundary?.status),
        fieldLine(field.recommended, boundary?.recommendedRange),
        text(boundary?.reason),
      ),
    ],
    [t.genre, lines(text(genre?.name), text(genre?.notes))],
    [t.genreRules, genre?.analysisRules],
    [
      t.bookContext,
      lines(
        fieldLine(t.genre, book?.genre),
        fieldLine(field.purpose, book?.bookPurpose),
        fieldLine(field.position, book?.pericopePosition),
      ),
    ],
    [
      t.adjacentContext,
      lines(
        fieldLine(field.before, adjacent?.beforeSummary),
        fieldLine(field.after, adjacent?.afterSummary),
        fieldLine(field.contribution, adjacent?.distinctiveContribution),
      ),
    ],
    [t.textSays, listed(project.textSays, withRef)],
    [t.textDoes, listed(project.textDoes, withRef)],
    [t.theologyCandidates, listed(candidates, candidateText, '\n\n')],
    [t.selectedTheology, theology?.statement],
    [t.mapping, listed(theology?.textMapping, ({ ref, role, note }) => tagged(ref, text(role) + after(': ', note)))],
    [t.divineDemand, project.divineDemand?.summary],
    [
      t.christiconic,
      lines(
        fieldLine('Christlike', goal?.christlikeVirtue),
        fieldLine('Gospel', goal?.gospelEnablement),
        fieldLine('Spirit', goal?.spiritDependence),
      ),
    ],
    [
      t.sermonMap,
      listed(
        project.sermonMap?.moves,
        (move, number) =>
          `${number}. ${text(move.mainClaim) || text(move.moveFunction)}${after(' (', move.textRange, ')')}`,
      ),
    ],
    [
      t.pointCandidates,
      listed(
        project.pointCandidates,
        (point, number) => `${number}. ${text(point.heading) || text(point.claim)}${after(' — ', point.textRange)}`,
      ),
    ],
    [t.sermonMoves, listed(project.sermonMoves, moveText, '\n\n')],
    [t.warnings, listed(project.warnings, ({ level, message }) => tagged(level, text(message)))],
    [
      t.validation,
      validation && lines(validation.summary, validation.overallPass === true ? field.passed : field.needsReview),
    ],
    [
      t.evaluation,
      lines(
        fieldLine(field.total, after('', evaluation?.total, '/100')),
        evaluation?.is_partial === true && methodStudyTexts(language).evaluation.partial,
        fieldLine(field.strengths, evaluation?.strengths?.join('; ')),
        fieldLine(field.issues, evaluation?.criticalIssues?.join('; ')),
        fieldLine(field.recommendations, evaluation?.recommendations?.join('; ')),
      ),
    ],
  ];
  const written = joinParagraphs(sections.map(([label, body]) => text(body) && `■ ${label}\n${text(body)}`));
  return `${t.title}\n${'═'.repeat(40)}\n\n${written || t.noData}`;
}

export async function savePericopeResearchAppendix(project: PericopeProject, name = '', language: AppLocale = 'ko') {
  await saveTextFile({
    text: buildPericopeResearchAppendix(project, language),
    suggestedFilename: `Pericope_${sanitizeFilename(name || text(project.pericope), 'pellisand')}.txt`,
    dialogTitle: pericopeAppendixTexts(language).saveTitle,
  });
}

/** The approved moves; without any, those that the chosen points and the sermon map give. What isn't there is left out. */
export function pericopeSermonMoves(project: PericopeProject): ProjectItem[] {
  if (project.sermonMoves?.length) return project.sermonMoves;
  const points = project.selectedPoints ?? project.pointCandidates?.slice(0, 3) ?? [];
  return points.map((point, at) => {
    const move = itemsOf(project.sermonMap?.moves)[at] ?? {};
    const given = {
      heading: text(point.heading),
      claim: text(point.claim) || text(move.mainClaim),
      textRange: text(point.textRange) || text(move.textRange),
      moveFunction: text(point.moveFunction) || text(move.moveFunction),
      contributionToPericopalTheology: text(point.contributionToPericopalTheology),
      textualDemonstration: text(move.textualDemonstration),
      theologicalMeaning: text(move.connectionToTheology),
      audienceConnection: text(move.audienceQuestion),
      transition: text(move.transition),
    };
    return { order: at + 1, ...Object.fromEntries(Object.entries(given).filter(([, value]) => value)) };
  });
}

const NUMERAL = new RegExp(`^\\s*${ROMAN_NUMERAL}\\.\\s*`);
export const leadingNumeral = (heading: string): string => NUMERAL.exec(heading)?.[0] ?? '';

/** What a main point says of the fields of a move; a section or field that it doesn't have is left out. */
function moveFieldsOf({ point, scripture_ref, illustration, sub_points }: Fields): ProjectItem {
  const [demonstration, theology, , application] = listOf(sub_points).filter(isPlainObject);
  const heading = typeof point === 'string' ? point.slice(leadingNumeral(point).length) : undefined;
  const fields = {
    heading,
    claim: heading,
    textRange: scripture_ref,
    textualDemonstration: demonstration?.section_content,
    theologicalMeaning: theology?.section_content,
    application: application?.section_content,
    illustration,
  };
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => typeof value === 'string'));
}

/**
 * The moves with what stands in the sermon's main points. Where the body `leads`, a move shows its text, also an
 * emptied one; elsewhere the body only gives what a move doesn't have.
 */
export function fillMovesFromBody(
  moves: readonly ProjectItem[],
  body: readonly Fields[],
  { leads = false } = {},
): ProjectItem[] {
  return moves.map((move, at) => {
    const written = moveFieldsOf(body[at] ?? {});
    if (leads) return { ...move, ...written };
    return { ...Object.fromEntries(Object.entries(written).filter(([, value]) => trimmedTextOf(value))), ...move };
  });
}

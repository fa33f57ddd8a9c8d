// Writing a sermon move by move. A move and its main point change together.
import { type Fields, textOf } from '../../platform';
import { readPericopeProject, updatePericopeProject } from '../open/methodFields';
import { fillMovesFromBody, leadingNumeral, type ProjectItem, pericopeSermonMoves } from '../outline';
import { sectionsOf, updateMainPoint } from '../structure/mainPoints';
import { readMainPoints } from '../text/jsonFields';

/** The section of a main point that holds a field of the move. */
export const SECTION_OF = { textualDemonstration: 0, theologicalMeaning: 1, application: 3 } as const;

export const shownMoves = (sermon: Fields, writesBody: boolean): ProjectItem[] =>
  fillMovesFromBody(pericopeSermonMoves(readPericopeProject(sermon) ?? {}), readMainPoints(sermon), {
    leads: writesBody,
  });

/** The whole move as it is shown goes into its main point, so that no field of it is lost there. */
function mainPointChange(sermon: Fields, index: number, move: ProjectItem): Fields {
  const point = readMainPoints(sermon)[index];
  if (!point) return {};
  const sections = sectionsOf(sermon, index).map((section, at) => {
    const field = Object.entries(SECTION_OF).find(([, place]) => place === at)?.[0];
    return field && move[field] !== undefined ? { ...section, section_content: textOf(move[field]) } : section;
  });
  const heading = textOf(move.heading);
  return updateMainPoint(sermon, index, {
    point: leadingNumeral(textOf(point.point)) + heading,
    ...(move.textRange !== undefined && { scripture_ref: textOf(move.textRange) }),
    ...(move.illustration !== undefined && { illustration: textOf(move.illustration) }),
    sub_points: sections,
  });
}

/** Only what was typed is stored in the move: the main points stay the place of their own text. */
export function changeMove(sermon: Fields, index: number, typed: Fields, writesBody: boolean): Fields {
  const moves = pericopeSermonMoves(readPericopeProject(sermon) ?? {});
  const change = updatePericopeProject(sermon, {
    sermonMoves: moves.map((move, at) => (at === index ? { ...move, ...typed } : move)),
  });
  const shown = shownMoves(sermon, true)[index];
  const reachesBody = ['heading', 'textRange', 'illustration', ...Object.keys(SECTION_OF)].some(
    (name) => name in typed,
  );
  return writesBody && reachesBody ? { ...change, ...mainPointChange(sermon, index, { ...shown, ...typed }) } : change;
}

/** The five sections of a move as they would be preached. */
export const previewOf = (sermon: Fields, index: number, move: ProjectItem) =>
  sectionsOf(sermon, index).map(({ title, section_content }, at) => {
    const field = Object.entries(SECTION_OF).find(([, place]) => place === at)?.[0];
    return { title, text: section_content.trim() || (field ? textOf(move[field]).trim() : '') };
  });

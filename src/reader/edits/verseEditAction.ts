import {
  buildSpacingPatch,
  fnv1a64Hex,
  letterFingerprint,
  normalizeVersionCode,
  type SpacingPatch,
  sameLettersIgnoringWhitespace,
  splitLettersAndGaps,
  type VerseTextCheck,
  validateVerseTextEdit,
} from '../../scripture';
import type { EditedPlace, LetterEdit, SpacingEdit } from './bibleEditRecord';
import { isStorableGap } from './checkEditRecord';

export type EditMode = 'spacing' | 'text';
export type BlockReason =
  'letters-changed' | 'bad-space' | 'no-position' | Extract<VerseTextCheck, { ok: false }>['reason'];

/** What saving the typed text would do. */
export type VerseEditAction =
  | { kind: 'restore' }
  | { kind: 'save-spacing'; patch: SpacingPatch }
  | { kind: 'save-text'; text: string }
  | { kind: 'blocked'; reason: BlockReason };

const blocked = (reason: BlockReason): VerseEditAction => ({ kind: 'blocked', reason });

export function decideVerseEditAction(original: string, edited: string, mode: EditMode): VerseEditAction {
  if (edited === original) return { kind: 'restore' };
  if (sameLettersIgnoringWhitespace(original, edited)) {
    const patch = buildSpacingPatch(original, edited);
    if (!patch) return blocked('no-position');
    return patch.edits.every(({ ws }) => isStorableGap(ws)) ? { kind: 'save-spacing', patch } : blocked('bad-space');
  }
  if (mode === 'spacing') return blocked('letters-changed');
  const check = validateVerseTextEdit(edited);
  return check.ok ? { kind: 'save-text', text: edited } : blocked(check.reason);
}

const placeOf = ({ versionCode, book, chapter, verse }: EditedPlace): EditedPlace => ({
  versionCode: normalizeVersionCode(versionCode),
  book,
  chapter,
  verse,
});

export const spacingEdit = (
  place: EditedPlace,
  original: string,
  patch: SpacingPatch,
  origin: SpacingEdit['origin'] = 'manual',
): SpacingEdit => ({
  kind: 'verse',
  schema: 1,
  ...placeOf(place),
  patch,
  baseFingerprint: letterFingerprint(original),
  origin,
  updatedAt: Date.now(),
});

export const letterEdit = (place: EditedPlace, original: string, text: string): LetterEdit => ({
  kind: 'verseText',
  schema: 2,
  localOnly: true,
  ...placeOf(place),
  text,
  baseFingerprint: fnv1a64Hex(original),
  origin: 'manual',
  updatedAt: Date.now(),
});

/** A stretch of the preview. */
export interface PreviewPiece {
  text: string;
  marked: boolean;
}

function joinPieces(pieces: readonly PreviewPiece[]): PreviewPiece[] {
  const joined: PreviewPiece[] = [];
  for (const piece of pieces) {
    const last = joined.at(-1);
    if (!piece.text) continue;
    if (last?.marked === piece.marked) last.text += piece.text;
    else joined.push({ ...piece });
  }
  return joined;
}

/** The edited text with the spaces marked that the original doesn't have. */
export function markAddedSpaces(original: string, edited: string): PreviewPiece[] {
  if (!sameLettersIgnoringWhitespace(original, edited)) return joinPieces([{ text: edited, marked: false }]);
  const before = splitLettersAndGaps(original).gaps;
  const { letters, gaps } = splitLettersAndGaps(edited);
  return joinPieces(
    gaps.flatMap((gap, index) => [
      before[index] ? { text: gap, marked: false } : { text: gap.replaceAll(' ', '␣'), marked: true },
      { text: letters[index] ?? '', marked: false },
    ]),
  );
}

/** The edited text with the stretch marked in which it differs from the original. */
export function markChangedSpan(original: string, edited: string): PreviewPiece[] {
  const [before, after] = [[...original], [...edited]];
  const most = Math.min(before.length, after.length);
  let start = 0;
  while (start < most && before[start] === after[start]) start++;
  let end = 0;
  while (end < most - start && before.at(-1 - end) === after.at(-1 - end)) end++;
  const text = (from: number, to?: number) => after.slice(from, to).join('');
  return joinPieces([
    { text: text(0, start), marked: false },
    { text: text(start, after.length - end), marked: true },
    { text: text(after.length - end), marked: false },
  ]);
}

// What takes the place of a deck's face on a computer that lacks it.
import { type DeckFontChoice, type DeckFonts, FONT_ROLES } from '../model/deckFonts';
import type { FontRole } from '../scene/sceneNode';

/** Taken to be on every computer that opens the file. */
const PORTABLE_FONTS = `malgun gothic, 맑은 고딕, batang, 바탕, batangche, dotum, 돋움, dotumche, gulim, 굴림, gulimche,
  gungsuh, 궁서, arial, calibri, cambria, georgia, segoe ui, times new roman, verdana, tahoma, trebuchet ms, consolas,
  impact, century gothic`.split(/,\s+/);

type FontKind = NonNullable<DeckFontChoice['kind']>;

/**
 * The name is trimmed and lower-cased before the lookup, so " Arial " counts as portable, while an
 * entry with a capital in the list would never match.
 */
export const isPortableFont = (face: string): boolean => PORTABLE_FONTS.includes(face.trim().toLowerCase());

/**
 * A hint settles it before the name is read. "Sans serif", however joined, is cut out first
 * because it contains "serif": "MS Sans Serif" is gothic, "Noto Serif KR" is serif.
 */
export const classifyFontKind = (face: string, serifHint = false): FontKind =>
  serifHint || /serif|myeongjo|명조|batang|바탕|gungsuh|궁서/i.test(face.replace(/sans[ -]?serif/i, ''))
    ? 'serif'
    : 'gothic';

export const fallbackFaceForKind = (kind: FontKind): string => (kind === 'serif' ? 'Batang' : 'Malgun Gothic');

export function makeDeckFontChoice(face: string, factor: number, serifHint?: boolean): DeckFontChoice {
  const kind = classifyFontKind(face, serifHint);
  // A portable face gets no `fallback` key at all, since spreading `false` adds nothing.
  return { face, factor, kind, ...(!isPortableFont(face) && { fallback: fallbackFaceForKind(kind) }) };
}

/**
 * A stored fallback is ignored for a portable face; otherwise it goes before the one that follows
 * from the kind.
 */
export const deckFontFallback = ({
  face,
  kind = classifyFontKind(face),
  fallback,
}: DeckFontChoice): string | undefined => (isPortableFont(face) ? undefined : (fallback ?? fallbackFaceForKind(kind)));

const choicesOf = (fonts: DeckFonts) =>
  FONT_ROLES.flatMap((role) => (fonts[role] ? { role, choice: fonts[role] } : []));

/** The same record when no face is replaced. */
export function withFallbackFaces(fonts: DeckFonts, replaces: (role: FontRole) => boolean): DeckFonts {
  const replaced = choicesOf(fonts).flatMap(({ role, choice }) => {
    // Both `false` (a role not to be replaced) and `undefined` (a portable face) leave the role
    // out.
    const face = replaces(role) && deckFontFallback(choice);
    // Factor, kind and fallback stay as they were; only the face changes.
    return face ? [[role, { ...choice, face }]] : [];
  });
  return replaced.length ? { ...fonts, ...Object.fromEntries(replaced) } : fonts;
}

export async function findMissingFontRoles(fonts: DeckFonts, isAvailable: (face: string) => Promise<boolean>) {
  const missing: Partial<Record<FontRole, true>> = {};
  // The faces are asked for one after another, and a check that fails counts its face as missing.
  for (const { role, choice } of choicesOf(fonts))
    if (!(await isAvailable(choice.face).catch(() => false))) missing[role] = true;
  return missing;
}

/** Of the faces that are not portable. */
export const deckFontKinds = (fonts: DeckFonts): Record<string, FontKind> =>
  Object.fromEntries(
    choicesOf(fonts).flatMap(({ choice: { face, kind } }) =>
      isPortableFont(face) ? [] : [[face, kind ?? classifyFontKind(face)]],
    ),
  );

/**
 * As keys of a record, a face that serves several roles comes out once.
 */
export const nonPortableFaces = (fonts: DeckFonts): string[] => Object.keys(deckFontKinds(fonts));

// Verses for slides from the Bibles of this device. The AI only ever names them.
import { applyBaptismTerm, runOnce } from '../../../platform';
import {
  canonicalKoreanRevisedName,
  formatEditedVersionLabel,
  loadPassageForTranslation,
  ownBibles,
} from '../../../scripture';
import { parsePassageReference, readTypedReference } from '../../../scripture/references';
import { parseNumberedVerseLines } from '../../../sermon';

export interface LoaderOverrides {
  parse?: typeof parsePassageReference;
  loadPassage?: typeof loadPassageForTranslation;
}

export interface DetailedVerses {
  lines: string[];
  versionLabel: string;
  userModified: boolean;
}

export const toVerseLines = (passageText: string): string[] =>
  parseNumberedVerseLines(passageText).map(({ number, text }) => `${number} ${text}`);

export function createLocalBibleLoaderDetailed(locale: 'ko' | 'en', overrides: LoaderOverrides = {}) {
  const {
    // A model writes as people do: "시편 23편 1절", "Psalm 117" for all of it, "Jude 3" for a verse.
    parse = (text: string) => readTypedReference(text) ?? parsePassageReference(text),
    loadPassage = loadPassageForTranslation,
  } = overrides;
  const ownBible = runOnce(async () => (await ownBibles(locale))[0]);
  return async (text: string): Promise<DetailedVerses | null> => {
    const reference = parse(text);
    if (!reference) return null;
    const { code } = (await ownBible()) ?? {};
    const passage = code ? await loadPassage(code, reference, { purpose: 'ppt' }) : null;
    // The page words what it shows, but the saved file must say the same.
    const lines = toVerseLines(applyBaptismTerm(passage?.text));
    if (!code || !passage || !lines.length) return null;
    const { versionName, language, layerInfo = null } = passage;
    const versionLabel = formatEditedVersionLabel(
      canonicalKoreanRevisedName(versionName || code, code),
      layerInfo,
      (language || locale).startsWith('ko'),
    );
    return { lines, versionLabel, userModified: !!layerInfo?.textEdited };
  };
}

export type VerseLoader = (reference: string) => Promise<string[] | null>;

export function createLocalBibleLoader(locale: 'ko' | 'en', overrides?: LoaderOverrides): VerseLoader {
  const load = createLocalBibleLoaderDetailed(locale, overrides);
  return async (reference) => (await load(reference))?.lines ?? null;
}

export const collectVerseRefs = ({ points }: { points: readonly { verseRef: string }[] }): string[] => [
  ...new Set(points.map(({ verseRef }) => verseRef.trim()).filter(Boolean)),
];

/** Loads all at once. A reference that fails has no lines. */
export async function prefetchVerseLookup(
  references: readonly string[],
  load: VerseLoader,
): Promise<(reference: string) => string[] | null> {
  const found = new Map<string, string[] | null>();
  await Promise.allSettled(references.map(async (reference) => found.set(reference, await load(reference))));
  return (reference) => (found.get(reference)?.length ? found.get(reference)! : null);
}

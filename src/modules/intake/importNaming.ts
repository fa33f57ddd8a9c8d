import { containsHangul, pickLocaleText, toNfc } from '../../platform';
import { moduleDbStorageKey } from '../../storage';
import { withoutExtension } from '../engine/formats';

const KOREAN_TRANSLATION_CODES = [
  ['표준새번역', 'snb'],
  ['개역개정', 'krv'],
  ['개역한글', 'krv-han'],
  ['우리말성경', 'woorimal'],
  ['쉬운성경', 'easy-ko'],
  ['공동번역', 'kcb'],
  ['공동번역개정', 'kcb-rev'],
  ['새번역', 'knt'],
  ['현대인의성경', 'nkrv'],
  ['표준새번역성경', 'snb'],
] as const;

export const baseName = (path: string): string => toNfc(path).split(/[/\\]/).filter(Boolean).at(-1) ?? '';
export const fileStem = (path: string): string => withoutExtension(baseName(path)).trim();

/** A code can't hold Hangul: known translations have theirs, other Korean names get one from their letters. */
export function koreanTranslationCodeFromName(fileName: string): string | null {
  const stem = fileStem(fileName).replace(/[_\s-]/g, '');
  if (!containsHangul(stem)) return null;
  const known =
    KOREAN_TRANSLATION_CODES.find(([name]) => name === stem) ??
    KOREAN_TRANSLATION_CODES.find(([name]) => stem.includes(name) || name.includes(stem));
  const hash = stem.split('').reduce((sum, unit) => (Math.imul(sum, 31) + unit.charCodeAt(0)) >>> 0, 0);
  return known?.[1] ?? `ko-${hash.toString(36)}`;
}

export function suggestImportCode(fileName: string): string {
  const slug = fileStem(fileName)
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
    .slice(0, 48);
  return moduleDbStorageKey(
    koreanTranslationCodeFromName(fileName) ?? (slug || `import-${Date.now().toString(36).slice(-8)}`),
  );
}

/** What other programs put before the last ending: "krv.bbl.mybible", "ckb.osis.xml". */
const INNER_ENDING = /(?<=.)\.(?:bbl|cmt|dct|commentaries|dictionary|mybible|osis|zefania|usfm|mysql|postgres)$/i;

/** Several files are stored under one English name, by which the same choice is known again in either language. */
const SEVERAL_FILES = /^(\d+) files: /;

export const shownSourceName = (name: string): string =>
  name.replace(SEVERAL_FILES, pickLocaleText('파일 $1개: ', '$1 files: '));

export const titleFromFileName = (fileName: string): string =>
  fileStem(fileName).replace(SEVERAL_FILES, '').replace(INNER_ENDING, '').replace(/[_-]+/g, ' ').trim() ||
  toNfc(fileName);

export function isSameSourceFile(registeredPath: string, incomingName: string): boolean {
  const registered = baseName(registeredPath.trim());
  return registered !== '' && registered === baseName(incomingName.trim());
}

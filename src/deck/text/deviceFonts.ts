// The faces that this device has, from the best source that it offers.
import {
  bytesFromBase64,
  getCommandHostInvoke,
  isPlainObject,
  listOf,
  loadPhonePlugin,
  phonePlatform,
  runOnce,
  textOf,
} from '../../platform';
import { DECK_FONTS, DEFAULT_FONT_FACTOR } from '../model/deckFonts';
import { clamp, roundTo } from '../model/fields';
import { SANS_FONT_STACK, sansStackWithFace } from '../scene/tokens';
import { createMeasuringContext } from './measureFont';

export interface FontList {
  source: 'system' | 'local-font-access' | 'probe' | 'default';
  families: string[];
}

const FONT_PROBE_CANDIDATES =
  `Malgun Gothic, 맑은 고딕, Batang, 바탕, Dotum, 돋움, Gulim, 굴림, Gungsuh, 궁서, NanumGothic,
  NanumMyeongjo, NanumBarunGothic, NanumSquare, Noto Sans KR, Noto Serif KR, Noto Sans CJK KR, Noto Serif CJK KR,
  Pretendard, Spoqa Han Sans Neo, Apple SD Gothic Neo, AppleMyungjo, HYGothic-Extra, HYHeadLine-Medium, 함초롬바탕,
  함초롬돋움, KoPubWorld돋움체, Gmarket Sans, IBM Plex Sans KR, Gowun Batang, Black Han Sans, Do Hyeon, Jua, Arial, Calibri,
  Cambria, Georgia, Segoe UI, Times New Roman, Verdana, Tahoma, Trebuchet MS, Roboto, Helvetica, Garamond,
  Century Gothic, Impact, Consolas`.split(/,\s+/);

const keyOf = (face: string) => face.trim().toLowerCase();

export const isSymbolFont = (name: unknown): boolean =>
  typeof name !== 'string' ||
  /emoji|symbol|wingdings|webdings|marlett|mt extra|(?:segoe|hololens) mdl2|segoe fluent icons/i.test(name);

/** Names that can go into CSS and XML as they are; Korean ones first. */
export function normalizeFontFamilies(names: unknown): string[] {
  const byKey = new Map<string, string>();
  for (const name of listOf(names)) {
    if (typeof name === 'string' && /^[^\p{Cc}<>"&;\\]{1,64}$/u.test(name.trim()) && !byKey.has(keyOf(name)))
      byKey.set(keyOf(name), name.trim());
  }
  const rank = (name: string) => (/\p{Script=Hangul}/u.test(name) ? 0 : 1);
  return [...byKey.values()].sort((a, b) => rank(a) - rank(b) || a.localeCompare(b, 'ko'));
}

function widthIn(font: string, text: string, context = createMeasuringContext()): number {
  if (!context) return 0;
  context.font = font;
  return context.measureText(text).width;
}

export function isFontInstalledByProbe(name: string, context = createMeasuringContext()): boolean {
  if (!name || name.includes('"')) return false;
  const width = (family: string) => widthIn(`72px ${family}`, 'mmmmmmmmmlli가나다라마바사WwQq123', context);
  return ['monospace', 'serif', 'sans-serif'].some(
    (generic) => Math.abs(width(`"${name}", ${generic}`) - width(generic)) > 0.5,
  );
}

const phoneFonts = new Map<string, { path: string; serif: boolean }>();
export const systemFontEntry = (face: string) => phoneFonts.get(keyOf(face));

async function listPhoneFonts(): Promise<string[]> {
  const answer = ['android', 'ios'].includes(phonePlatform()) && (await loadPhonePlugin('SystemFonts')?.list());
  const fonts = listOf(isPlainObject(answer) && answer.fonts)
    .filter(isPlainObject)
    .filter(({ family }) => !isSymbolFont(family));
  for (const { family, path, serif } of fonts.toReversed())
    phoneFonts.set(keyOf(textOf(family)), { path: textOf(path), serif: serif === true });
  return fonts.map(({ family }) => textOf(family));
}

async function listHostFonts(): Promise<unknown[]> {
  if (/Android|iPhone|iPad|iPod/.test(navigator.userAgent)) return [];
  return listOf(await getCommandHostInvoke()?.('list_system_fonts')).filter((name) => !isSymbolFont(name));
}

async function listLocalFonts(): Promise<unknown[]> {
  const fonts: { family: string }[] = (await Reflect.get(window, 'queryLocalFonts')?.call(window)) ?? [];
  return fonts.map(({ family }) => family);
}

async function probeFonts(): Promise<string[]> {
  const context = createMeasuringContext();
  return FONT_PROBE_CANDIDATES.filter((name) => isFontInstalledByProbe(name, context));
}

export async function discoverFontList(): Promise<FontList> {
  const sources = [
    ['system', listPhoneFonts],
    ['system', listHostFonts],
    ['local-font-access', listLocalFonts],
    ['probe', probeFonts],
  ] as const;
  for (const [source, list] of sources) {
    const families = normalizeFontFamilies(await list().catch(() => []));
    if (families.length) return { source, families };
  }
  return { source: 'default', families: DECK_FONTS.map(({ face }) => face) };
}

export const readFontList = runOnce(discoverFontList);

const loads = new Map<string, Promise<boolean>>();

async function loadPhoneFont(face: string, path: string): Promise<boolean> {
  const { data } = (await loadPhonePlugin('SystemFonts')?.read({ path })) ?? {};
  if (data) document.fonts.add(await new FontFace(face, bytesFromBase64(data)).load());
  return !!data;
}

/** Only Android's web view can't find the system's faces by itself. */
export async function ensureFontLoaded(face: string): Promise<boolean> {
  if (phonePlatform() !== 'android') return true;
  const path = systemFontEntry(face)?.path;
  if (path && !loads.has(keyOf(face)))
    loads.set(
      keyOf(face),
      loadPhoneFont(face, path).catch(() => false),
    );
  return loads.get(keyOf(face)) ?? false;
}

export async function isFontAvailable(face: string, list?: FontList): Promise<boolean> {
  if (phonePlatform() === 'android') return ensureFontLoaded(face);
  const isListed = list && list.source !== 'default' && list.families.some((family) => keyOf(family) === keyOf(face));
  return isListed || isFontInstalledByProbe(face);
}

/** How much wider the face sets a text than the usual one. */
export function measureFontWidthFactor(face: string): number {
  const width = (stack: string) => widthIn(`40px ${stack}`, '가나다라마바사아자차카타파하 The quick brown fox 0123');
  const factor = width(sansStackWithFace(face)) / width(SANS_FONT_STACK);
  return Number.isFinite(factor) ? clamp(roundTo(factor, 2), 0.7, 1.5) : DEFAULT_FONT_FACTOR;
}

import { contrastRatio, relativeLuminance } from '../scene/colors';
import { type BrandKit, normalizeBrandKit, variantForLuminance } from '../themes/brandKit';
import type { ThemeVariant } from '../themes/palettes';
import { type BrandImageKind, imageAverageLuminance, reencodeBrandImage } from './brandImage';
import { openPackage } from './packageParts';
import { refuse } from './potxError';
import { extractPotxTheme } from './potxExtraction';

export interface PotxThemeImport {
  kit: BrandKit;
  /** Data URLs. Both logos are the same picture: the user says which it is. */
  logoDarkCandidate: string | null;
  logoLightCandidate: string | null;
  backgroundImage: string | null;
  suggestedTheme: ThemeVariant | null;
  /** Of "primary", "accent", "font", "backgroundColor", "backgroundImage" and "logoCandidate". */
  applied: string[];
  /** Codes of what could not be taken. */
  ignored: string[];
}

export interface PotxImportOptions {
  reencode?: typeof reencodeBrandImage;
  luminance?: typeof imageAverageLuminance;
}

/** On every computer, but without Korean letters. */
const LATIN_FONTS =
  /^(arial|calibri|cambria|courier new|georgia|helvetica|tahoma|times new roman|trebuchet ms|verdana)$/i;

function pickBrandFont(fonts: readonly string[], ignored: string[]): BrandKit['font'] {
  // "+mj-lt" only points to another of the theme's fonts.
  const face = fonts.find((name) => !name.startsWith('+'));
  if (/^(malgun gothic|맑은 고딕)$/i.test(face ?? '')) return 'malgun';
  if (face && !/^pretendard/i.test(face))
    ignored.push(`${LATIN_FONTS.test(face) ? 'latinFont' : 'unsafeFont'}:${face.replace(/\p{Cc}/gu, '').slice(0, 60)}`);
  return 'default';
}

/** The first two accents of a new file in each version of Office: nobody chose them. */
const OFFICE_ACCENTS = ['BBE0E3,333399', '4F81BD,C0504D', '5B9BD5,ED7D31', '4472C4,ED7D31', '156082,E97132'];

/** A church's look from its PowerPoint template. Rejects with a `PotxError`; stores nothing. */
export async function importPotxTheme(
  file: Uint8Array,
  fileName: string,
  options: PotxImportOptions = {},
): Promise<PotxThemeImport> {
  const { reencode = reencodeBrandImage, luminance = imageAverageLuminance } = options;
  if (/\.p(ot|pt)m$/i.test(fileName)) refuse('macro');
  if (!/\.p(ot|pt)x$/i.test(fileName)) refuse('not_zip');
  const { colors, fonts, background, logoCandidate, ignored } = await extractPotxTheme(await openPackage(file));

  const accents = ['accent1', 'accent2'].map((slot) => colors.get(slot));
  const isOffices = OFFICE_ACCENTS.includes(accents.join());
  if (isOffices) ignored.push('officeColors');
  const [primary, second] = isOffices ? [] : accents;
  const accent = primary && second && contrastRatio(primary, second) < 1.3 ? undefined : second;
  const font = pickBrandFont(fonts, ignored);
  const urlOf = async (bytes: Uint8Array<ArrayBuffer> | undefined, kind: BrandImageKind) => {
    const url = bytes ? await reencode(bytes, kind).catch(() => null) : null;
    if (bytes && !url) ignored.push('unsupportedImage');
    return url;
  };
  const [backgroundImage, logo] = [await urlOf(background.image, 'background'), await urlOf(logoCandidate, 'logo')];

  const lightness = background.color
    ? relativeLuminance(background.color)
    : backgroundImage && (await luminance(backgroundImage).catch(() => null));
  const suggestedTheme = typeof lightness === 'number' ? variantForLuminance(lightness) : null;
  const backgroundColor = suggestedTheme && background.color;
  if (background.color && !suggestedTheme) ignored.push('backgroundColorMidTone');

  const taken = { primary, accent, font: font === 'malgun', backgroundColor, backgroundImage, logoCandidate: logo };
  return {
    kit: normalizeBrandKit({
      enabled: true,
      primary,
      accent,
      font,
      background: { color: backgroundColor, image: backgroundImage ? 'titleSection' : 'none' },
      source: { kind: 'potx', fileName: fileName.split(/[/\\]/).at(-1), importedAt: new Date().toISOString() },
    }),
    logoDarkCandidate: logo,
    logoLightCandidate: logo,
    backgroundImage,
    suggestedTheme,
    applied: Object.entries(taken).flatMap(([name, value]) => (value ? name : [])),
    ignored,
  };
}

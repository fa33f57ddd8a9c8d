import { expect, test } from 'vitest';
import { paperTextureWorstColor } from '../compose/decor/paperTexture';
import { contrastRatio, ensureContrast } from '../scene/colors';
import { DEFAULT_BRAND_KIT, normalizeBrandKit } from './brandKit';
import { TEMPLATE_GROUPS, TEMPLATE_IDS, templateColors, templateMasterName } from './catalogue';
import { resolveDeckTheme } from './deckTheme';

const branded = (variant: 'light' | 'dark', kit: object) =>
  resolveDeckTheme('classic', variant, undefined, { brand: normalizeBrandKit({ enabled: true, ...kit }) }).colors;

test('every palette reads, and no two are alike', () => {
  const faults: string[] = [];
  const darkFirst = ['dawn', 'neon', 'newyear', 'stainedglass', 'chalkboard', 'starmap', 'nightline'];
  const themes = TEMPLATE_IDS.map((id) => resolveDeckTheme(id, darkFirst.includes(id) ? 'dark' : 'light'));
  for (const { id, colors: c, style } of themes) {
    const need = (ratio: number, inks: string[], ground: string) =>
      faults.push(
        ...inks.filter((ink) => contrastRatio(ink, ground) < ratio).map((ink) => `${id}: ${ink} on ${ground}`),
      );
    for (const ground of [
      c.background,
      c.surface,
      style.texture ? paperTextureWorstColor(c.background, style.texture.strength) : c.background,
    ]) {
      need(7, [c.heading], ground);
      need(4.5, [c.body, c.muted, c.primary], ground);
    }
    need(4.5, [c.onDeep, c.onDeepMuted, c.deepAccent], c.deep);
    for (const { soft, deep } of c.points ?? []) need(4.5, [deep], soft);
  }
  // Where this one pair meets on a slide, the composer darkens the ink.
  expect(faults).toEqual(['paperminimal-light: 757167 on F2EEE4']);
  expect(new Set(themes.map(({ colors }) => colors.deep + colors.deepAccent)).size).toBe(61);
  expect(Object.values(TEMPLATE_GROUPS).map((ids) => ids.length)).toEqual([3, 30, 15, 13]);
});

test('the other variant follows by rule', () => {
  expect(templateColors('classic', 'dark')).toMatchObject({
    background: '14233D',
    footer: '96A2B7',
    accentSoft: '2D3E60',
    hairline: '434F64',
    deep: '0E192B',
    overlay: '0A121F',
  });
  expect(templateColors('pentecost', 'dark')).toMatchObject({
    background: '7E1A14',
    points: templateColors('pentecost', 'light').points,
  });
  expect(templateColors('dawn', 'light')).toMatchObject({
    background: 'F1F1F3',
    body: '3E435C',
    footer: '6A6D7E',
    accent: '8F662B',
    points: [{ soft: 'E1DBD3', deep: '8F662B' }],
  });
  expect([ensureContrast('999999', 'FFFFFF', 4.5), ensureContrast('808080', '808080', 4.5)]).toEqual([
    '747474',
    '141414',
  ]);
});

test('a template with one variant keeps it, and an unknown one is classic', () => {
  expect([resolveDeckTheme('darkglass', 'light').id, resolveDeckTheme('constructor', 'light').id]).toEqual([
    'darkglass-dark',
    'classic-light',
  ]);
  expect([templateMasterName('hanjimuk', 'dark'), templateMasterName('__proto__', 'dark')]).toEqual([
    'HV_HANJIMUK_LIGHT',
    'HV_CLASSIC_DARK',
  ]);
});

test("a church's colours change only as far as reading needs", () => {
  expect(branded('light', { primary: 'FFD700' })).toMatchObject({
    primary: '705F00',
    heading: '3B3717',
    deep: '413700',
    onPrimary: 'FFFFFF',
  });
  expect(branded('dark', { primary: 'FFD700' })).toMatchObject({
    primary: 'FFD700',
    heading: 'FFED8C',
    onPrimary: '0F172A',
  });
  expect(branded('light', { primary: '2E7D32', accent: 'F9A825' })).toMatchObject({
    primary: '2A732E',
    deep: '18431B',
    deepAccent: 'FDE0B1',
  });
  expect(branded('dark', { background: { color: 'FFFDE7' } }).background).toBe('14233D');
  const onGrey = branded('dark', { background: { color: '595959' } });
  expect(contrastRatio(onGrey.primary, onGrey.surfaceAlt)).toBeGreaterThanOrEqual(4.5);
});

test('a stored kit is repaired field by field', () => {
  for (const junk of [null, [], 'kit', { background: 3, source: [] }])
    expect(normalizeBrandKit(junk)).toEqual(DEFAULT_BRAND_KIT);
  expect(
    normalizeBrandKit({ primary: ' #abc ', accent: '#12345', font: 'Malgun', churchName: ' 푸른\n\t초장\0교회 ' }),
  ).toMatchObject({ primary: 'AABBCC', accent: null, font: 'default', churchName: '푸른 초장 교회' });
});

import { strToU8, zipSync } from 'fflate';
import { expect, test, vi } from 'vitest';
import { scrimGradientPng } from '../compose/decor/scrim';
import { reencodeBrandImageFile } from './brandImage';
import { resolvePartTarget } from './packageParts';
import { importPotxTheme } from './potxTheme';
import { parseXmlTree } from './xmlTree';

const PICTURE = scrimGradientPng('000000', 1, 1);
const THEME = 'ppt/theme/a.xml';
const links = (...all: [id: string, type: string, target: string][]) =>
  `<Relationships>${all.map(([id, type, target]) => `<Relationship Id="${id}" Type="x/${type}" Target="${target}"/>`).join('')}</Relationships>`;
const theme = (accent1: string, face = '맑은 고딕') =>
  `<a:theme><a:clrScheme><a:dk1><a:sysClr lastClr="111111"/></a:dk1><a:accent1><a:srgbClr val="${accent1}"/></a:accent1><a:accent2><a:srgbClr val="f9a825"/></a:accent2></a:clrScheme>
  <a:fontScheme><a:majorFont><a:latin typeface="Arial"/><a:ea typeface=""/><a:font script="Hang" typeface="${face}"/></a:majorFont></a:fontScheme></a:theme>`;
const master = (fill: string, shapes = '') => ({
  'ppt/slideMasters/a.xml': `<p:sldMaster><p:cSld><p:bg><p:bgPr>${fill}</p:bgPr></p:bg><p:spTree>${shapes}</p:spTree></p:cSld><p:clrMap bg1="dk1"/></p:sldMaster>`,
});
const picture = (id: string, width: number, height = width, { x, y } = { x: 0, y: 0 }) =>
  `<p:pic><a:blip r:embed="${id}"/><a:off x="${x}" y="${y}"/><a:ext cx="${width}" cy="${height}"/></p:pic>`;

/** Two masters, of which the relationships name the second first. */
function packageWith(changes: Record<string, string | Uint8Array> = {}): Uint8Array {
  const parts = {
    'ppt/presentation.xml':
      '<p:presentation><p:sldMasterIdLst><p:sldMasterId r:id="first" id="2147483648"/></p:sldMasterIdLst></p:presentation>',
    'ppt/_rels/presentation.xml.rels': links(
      ['second', 'slideMaster', 'slideMasters/b.xml'],
      ['first', 'slideMaster', 'slideMasters/a.xml'],
    ),
    'ppt/slideMasters/_rels/a.xml.rels': links(
      ['t', 'theme', '../theme/a.xml'],
      ['png', 'image', '../media/a.png'],
      ['gone', 'image', '../media/b.png'],
    ),
    'ppt/slideMasters/b.xml': '<p:sldMaster/>',
    'ppt/theme/theme1.xml': theme('FF0000'),
    'ppt/media/a.png': PICTURE,
    [THEME]: theme('1d4ed8'),
    ...master('<a:solidFill><a:schemeClr val="bg1"/></a:solidFill>'),
    ...changes,
  };
  return zipSync(
    Object.fromEntries(
      Object.entries(parts).map(([name, data]) => [name, typeof data === 'string' ? strToU8(data) : data]),
    ),
  );
}

const imported = (file: Uint8Array, name = 'C:\\교회\\Church.POTX') =>
  importPotxTheme(file, name, { reencode: async (_, kind) => kind, luminance: async () => 0.9 });

test("takes the first master's colours, font and background", async () => {
  expect(await imported(packageWith())).toMatchObject({
    kit: {
      enabled: true,
      primary: '1D4ED8',
      accent: 'F9A825',
      font: 'malgun',
      background: { color: '111111' },
      source: { kind: 'potx', fileName: 'Church.POTX' },
    },
    suggestedTheme: 'dark',
    applied: ['primary', 'accent', 'font', 'backgroundColor'],
    ignored: [],
  });
});

test.each([
  [
    master('<a:solidFill><a:srgbClr val="808080"/></a:solidFill>'),
    { suggestedTheme: null, ignored: ['backgroundColorMidTone'] },
  ],
  [
    master('<a:solidFill><a:srgbClr val="FFFFFF"><a:shade/></a:srgbClr></a:solidFill>'),
    { ignored: ['bgColorTransform'] },
  ],
  [
    master('<a:blipFill><a:blip r:embed="png"/></a:blipFill>'),
    { backgroundImage: 'background', suggestedTheme: 'light', kit: { background: { image: 'titleSection' } } },
  ],
  [master('<a:gradFill/>', picture('png', 5e6)), { logoLightCandidate: null, ignored: ['gradientBg', 'otherPicture'] }],
  [master('', picture('png', 7e6, 6e5, { x: 1e6, y: 3e5 })), { logoLightCandidate: 'logo', ignored: [] }],
  [
    master('', picture('gone', 1e6) + picture('png', 1e6)),
    { logoLightCandidate: 'logo', ignored: ['unsupportedImage'] },
  ],
  [
    master('<a:solidFill><a:srgbClr val="111111"/></a:solidFill>', picture('png', 12_192_000, 6_858_000)),
    { backgroundImage: 'background', suggestedTheme: 'light', logoLightCandidate: null },
  ],
  [
    master('', picture('png', 12_192_000, 300_000) + picture('png', 300_000, 6_858_000)),
    { logoLightCandidate: null, ignored: ['otherPicture'] },
  ],
  [
    { [THEME]: theme('4472C4').replace('f9a825', 'ED7D31') },
    { kit: { primary: null, accent: null }, applied: ['font', 'backgroundColor'], ignored: ['officeColors'] },
  ],
  [{ [THEME]: theme('1d4ed8', 'Arial') }, { ignored: ['latinFont:Arial'] }],
  [{ [THEME]: theme('F9A830', '궁서') }, { kit: { accent: null, font: 'default' }, ignored: ['unsafeFont:궁서'] }],
])('says what it could not take (%#)', async (changes, expected) =>
  expect(await imported(packageWith(changes))).toMatchObject(expected),
);

/** Changes a number of the theme's entry, both in the directory and in its own header. */
function patched(file: Uint8Array, offset: number, value: number): Uint8Array {
  const bytes = Buffer.from(file);
  bytes.writeUInt32LE(value, bytes.lastIndexOf(THEME) - 46 + offset);
  bytes.writeUInt32LE(value, bytes.indexOf(THEME) - 32 + offset);
  return bytes;
}

test.each([
  ['not_zip', () => packageWith().slice(0, 900)],
  ['not_zip', () => new Uint8Array(21)],
  ['too_large', () => new Uint8Array(25 * 2 ** 20 + 1)],
  ['macro', () => packageWith({ 'ppt/VBAPROJECT.bin': 'x' })],
  ['macro', () => packageWith({ '[Content_Types].xml': '<Types t="macroEnabled"/>' })],
  ['unsafe_path', () => packageWith({ 'ppt/../evil.xml': 'x' })],
  ['encrypted', () => patched(packageWith(), 8, 0x80001)],
  ['dtd_forbidden', () => packageWith({ [THEME]: '<!-- <! doctype x> --><a/>' })],
  ['bad_xml', () => packageWith({ [THEME]: Uint8Array.of(0x3c, 0xff) })],
  ['entry_too_large', () => packageWith({ [THEME]: ' '.repeat(3 * 2 ** 20) })],
  ['no_theme', () => zipSync({ 'ppt/x.xml': strToU8('<a/>') })],
])('refuses with %s (%#)', (code, file) => expect(imported(file())).rejects.toMatchObject({ name: 'PotxError', code }));

test('stops unpacking a part that is larger than the archive claims', () =>
  expect(imported(patched(packageWith({ [THEME]: ' '.repeat(3 * 2 ** 20) }), 24, 2 ** 20))).rejects.toMatchObject({
    code: 'entry_too_large',
  }));

test.each([
  '<a><b></a></b>',
  '<a/><a/>',
  '<a b="',
  '<!-- c --><?xml ?><a/>',
  `${'<a>'.repeat(65)}${'</a>'.repeat(65)}`,
])('%s is bad XML', (text) => expect(() => parseXmlTree(text)).toThrow('bad_xml'));

test('reads attributes as written, and follows no link out of the presentation', () => {
  expect(parseXmlTree(`<?xml v?><x:a xmlns:x="n" x:b='>&#x1F600;&#55296;&amp;&nbsp;'></y:a>`).attrs).toEqual(
    new Map([['b', '>😀&&nbsp;']]),
  );
  expect(
    ['/ppt/media/a.png', '../../x.xml', 'file:///x'].map((target) => resolvePartTarget('ppt/slideMasters', target)),
  ).toEqual(['ppt/media/a.png', null, null]);
});

test('a small file that claims a huge picture is not decoded', async () => {
  const decode = vi.fn();
  vi.stubGlobal('createImageBitmap', decode);
  const huge = Buffer.from(PICTURE);
  for (const at of [16, 20]) huge.writeUInt32BE(16_000, at);
  expect(await reencodeBrandImageFile(new Blob([huge], { type: 'image/png' }), 'logo')).toBeNull();
  expect(decode).not.toHaveBeenCalled();
  vi.unstubAllGlobals();
});

// @vitest-environment node
import { expect, it, test } from 'vitest';
import { crosswireConfToResource, parseCrosswireConf } from './crosswireConfParser';
import { classifyResourceLicense } from './resourceLicense';

const CONF = `[KorTest]
; a comment
# another
Description = A Korean text
Lang = ko \r
=nothing
no value
Distribution License=Public Domain
ModDrv=zText
About=first
about = last
`;

it('reads a module configuration, whatever the case and spaces of its keys', () => {
  const { raw, ...conf } = parseCrosswireConf(CONF);
  expect(conf).toEqual({
    description: 'A Korean text',
    language: 'ko',
    distributionLicense: 'Public Domain',
    modDrv: 'zText',
    about: 'last',
  });
  expect(raw['kortest.lang']).toBe('ko');
  expect(parseCrosswireConf('constructor=x').moduleId).toBeUndefined();
  expect(parseCrosswireConf('About=In two\\\r\nlines\nLang=ko')).toMatchObject({
    about: 'In two lines',
    language: 'ko',
  });
});

it('makes a registry row, in which given fields win', () => {
  const row = crosswireConfToResource(CONF, { source_url: 'https://example.org', last_checked_at: 1 });
  expect(row).toMatchObject({
    code: 'unknown',
    title: 'A Korean text',
    category: 'bible',
    language_code: 'ko',
    install_mode: 'bundled',
    attribution_required: false,
    source_url: 'https://example.org',
    last_checked_at: 1,
  });
  expect(crosswireConfToResource(CONF, { code: 'kor-rsv' }).install_mode).toBe('import_only');
});

it.each([
  ['Category=Lexicons / Dictionaries', 'dictionary'],
  ['Description=A commentary', 'commentary'],
  ['Category=Generic Books', 'bible'],
  ['ModDrv=RawGenBook', 'bible'],
  ['ModDrv=zText', 'bible'],
  ['ModDrv=RawText', 'other'],
])('takes a module with %j for a %s', (conf, category) => {
  expect(crosswireConfToResource(conf).category).toBe(category);
});

test.each([
  // licence, install mode, may be passed on, needs a credit
  ['Public Domain', 'bundled', true, false],
  [' CC BY-SA 4.0 ', 'bundled', true, true],
  ['public domain', 'blocked', false, false],
  ['CC BY-NC 4.0', 'blocked', false, true],
  ['Copyrighted; Free non-commercial distribution', 'download_only_noncommercial', false, true],
  ['Copyrighted; Permission to distribute granted to CrossWire', 'crosswire_only', false, true],
  ['Copyrighted', 'blocked', false, false],
  [undefined, 'blocked', false, false],
])('a module under %j is %s', (license, install_mode, redistribution_allowed, attribution_required) => {
  expect(classifyResourceLicense(license)).toMatchObject({
    install_mode,
    redistribution_allowed,
    attribution_required,
    commercial_allowed: install_mode === 'bundled',
    include_by_default: install_mode === 'bundled',
  });
});

test('the app may pass on non-commercial texts only when it is not sold itself', () => {
  const license = 'Copyrighted; Free non-commercial distribution';
  expect(classifyResourceLicense(license, { appIsCommercial: false }).redistribution_allowed).toBe(true);
});

test.each([{ code: ' KOR-RSV ' }, { title: '표준 새번역' }, { code: 'x', title: '개역 개정 4판' }])(
  'the Korean translation %j is only accepted from the user, whatever its licence says',
  (context) => {
    expect(classifyResourceLicense('Public Domain', context)).toMatchObject({
      install_mode: 'import_only',
      redistribution_allowed: false,
    });
  },
);

// The licence files that the app links to. The build lists the packages whose code it bundles; fonts come by style sheet.
import { appendFileSync, readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { BIBLE_SOURCE_NOTICES } from '../src/scripture';

const root = resolve(import.meta.dirname, '..');
const read = (path: string) => readFileSync(join(root, path), 'utf8');

const fonts = Object.keys(JSON.parse(read('package.json')).dependencies).filter((name) =>
  name.startsWith('@fontsource'),
);
const fontLicence = (name: string) => {
  const { version, license } = JSON.parse(read(`node_modules/${name}/package.json`));
  return `\n## ${name} - ${version} (${license})\n\n${read(`node_modules/${name}/LICENSE`).trim()}\n`;
};
appendFileSync(join(root, 'dist/THIRD_PARTY_NOTICES.txt'), fonts.map(fontLicence).join(''));

const notices = BIBLE_SOURCE_NOTICES.map(({ title, license, lines, url }) =>
  [title, license, ...lines.map((line) => `- ${line}`), url].join('\n'),
);
writeFileSync(join(root, 'dist/ORIGINAL_LANGUAGE_LICENSES.txt'), `${notices.join('\n\n')}\n`);

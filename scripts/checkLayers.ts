import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative, resolve, sep } from 'node:path';

/** What stands in a row may use the rows below and its own, never a higher one. Every other folder of `src` is in row 4. */
const ROWS: Record<string, number> = {
  platform: 0,
  i18n: 0,
  styles: 0,
  'scripture/references': 1,
  'documents/cleanup': 1,
  storage: 2,
  scripture: 3,
  api: 3,
  shell: 3,
  'main.tsx': 5,
  'features.ts': 5,
};
const FEATURE_ROW = 4;
const FRONT_DOORS = /\/(index\.ts|ui\.tsx)$/;

const src = resolve('src');
const slash = (path: string) => path.split(sep).join('/');

function rowOf(file: string): number {
  const path = slash(relative(src, file));
  const [folder = '', room = ''] = path.split('/');
  return ROWS[`${folder}/${room}`] ?? ROWS[folder] ?? FEATURE_ROW;
}

/** The folder that owns a file: its own row-1 room, else the first folder below `src`, else `src` itself. */
function ownerOf(file: string): string {
  const [folder = '', room = ''] = slash(relative(src, file)).split('/');
  if (!room) return '';
  return `${folder}/${room}` in ROWS ? `${folder}/${room}` : folder;
}

function resolveImport(from: string, target: string): string | null {
  const base = resolve(dirname(from), target);
  return (
    [base, `${base}.ts`, `${base}.tsx`, join(base, 'index.ts')].find(
      (path) => /\.[a-z]+$/.test(path) && existsSync(path),
    ) ?? null
  );
}

const IMPORT = /\b(?:import|export)\s(?:[^'"`;]*?\sfrom\s*)?'(\.[^']*)'|\bimport\(\s*'(\.[^']*)'\s*\)/g;

export function layerFaults(): string[] {
  const faults: string[] = [];
  const files = readdirSync(src, { recursive: true, encoding: 'utf8' })
    .filter((path) => /\.tsx?$/.test(path))
    .map((path) => join(src, path));
  for (const file of files) {
    const isTest = /\.test\.tsx?$/.test(file);
    for (const match of readFileSync(file, 'utf8').matchAll(IMPORT)) {
      const target = resolveImport(file, (match[1] ?? match[2]) as string);
      if (!target || !/\.tsx?$/.test(target) || !target.startsWith(src + sep)) continue;
      const say = (rule: string) => faults.push(`${relative('.', file)} imports ${relative('.', target)}: ${rule}`);
      if (rowOf(target) > rowOf(file)) say('a higher row');
      const plugsIn = file.endsWith('features.ts') && /feature\.ts$/.test(target);
      if (ownerOf(file) !== ownerOf(target) && !FRONT_DOORS.test(slash(target)) && !plugsIn) say('not a front door');
      const loadsScreens = /feature\.ts$/.test(file) && match[2];
      if (file.endsWith('.ts') && target.endsWith('.tsx') && !isTest && !loadsScreens)
        say('what knows never imports what shows');
    }
  }
  return faults;
}

/** A style sheet stays once its screen was shown. So a class that two folders style would look different from then on. */
function styleFaults(): string[] {
  const owners = new Map<string, Set<string>>();
  for (const path of readdirSync(src, { recursive: true, encoding: 'utf8' }).filter((path) => path.endsWith('.css'))) {
    const rules = readFileSync(join(src, path), 'utf8').replace(/\/\*[\s\S]*?\*\//g, '');
    for (const [, name = ''] of rules.matchAll(/\.(hv-[\w-]+)(?=[^;{}]*\{)/g))
      owners.set(name, (owners.get(name) ?? new Set()).add(ownerOf(join(src, path))));
  }
  return [...owners]
    .filter(([, folders]) => folders.size > 1 && !folders.has('styles') && !folders.has('platform'))
    .map(([name, folders]) => `Each with a look of its own for .${name}: ${[...folders].join(', ')}`);
}

const faults = [...layerFaults(), ...styleFaults()];
for (const fault of faults) console.error(fault);
console.log(faults.length ? `${faults.length} faults between the folders` : 'The layers hold');
process.exitCode = faults.length ? 1 : 0;

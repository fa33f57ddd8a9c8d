import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative, resolve, sep } from 'node:path';

/** The house from the ground up. A file imports its own floor and lower ones, never a higher one. */
const FLOORS = [
  'i18n',
  'styles',
  'platform',
  'scripture/references',
  'documents/cleanup',
  'storage',
  'scripture',
  'api',
  'places',
  'shell',
  'speech',
  'modules',
  'original',
  'ai',
  'documents',
  'reader',
  'library',
  'sermon',
  'deck',
  'planner',
  'import',
  'studio',
  'backup',
  'sync',
  'settings',
  'research',
];
/** The rooms of the largest folders stand on each other in the same way: who reads one begins at its first room. */
const ROOMS: Readonly<Record<string, readonly string[]>> = {
  documents: [
    'terms',
    'structure',
    'engine',
    'restore',
    'pdf',
    'encyclopedia',
    'catalogue',
    'books',
    'office',
    'importing',
  ],
  sermon: [
    'text',
    'records',
    'outline',
    'documents',
    'ai',
    'open',
    'calendar',
    'list',
    'series',
    'stats',
    'editor',
    'transfer',
    'wizards',
    'drafting',
    'passage',
    'study',
    'structure',
    'methods',
    'workspace',
    'analysis',
  ],
  deck: [
    'scene',
    'model',
    'text',
    'themes',
    'layouts',
    'families',
    'compose',
    'render',
    'motion',
    'show',
    'brand',
    'content',
    'export',
  ],
};
/** `main.tsx`, `features.ts` and what `features.ts` reads put the house together. */
const ROOF = FLOORS.length;
const FRONT_DOORS = /\/(index\.ts|ui\.tsx)$/;
const isFeature = (file: string) => /\/feature\.ts$/.test(slash(file));

const src = resolve('src');
const slash = (path: string) => path.split(sep).join('/');

/** The folder that owns a file: a room with a floor of its own, else the first folder below `src`, else `src` itself. */
function ownerOf(file: string): string {
  const [folder = '', room = ''] = slash(relative(src, file)).split('/');
  if (!room) return '';
  return FLOORS.includes(`${folder}/${room}`) ? `${folder}/${room}` : folder;
}

/** Where a file's room stands in its folder; none for a file that belongs to the whole folder. */
function roomOf(file: string): number {
  const [folder = '', room = ''] = slash(relative(src, file)).split('/');
  return ROOMS[folder]?.indexOf(room) ?? -1;
}

function floorOf(file: string): number {
  const owner = ownerOf(file);
  return owner && !isFeature(file) ? FLOORS.indexOf(owner) : ROOF;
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

const foldersIn = (path: string): string[] =>
  readdirSync(path, { withFileTypes: true }).flatMap((entry) => (entry.isDirectory() ? entry.name : []));

export function layerFaults(): string[] {
  const faults = foldersIn(src)
    .filter((folder) => !FLOORS.includes(folder))
    .map((folder) => `src/${folder} has no floor`);
  for (const [folder, rooms] of Object.entries(ROOMS))
    for (const room of foldersIn(join(src, folder)))
      if (![...rooms, 'testing'].includes(room) && !FLOORS.includes(`${folder}/${room}`))
        faults.push(`src/${folder}/${room} has no place among the rooms of ${folder}`);
  const files = readdirSync(src, { recursive: true, encoding: 'utf8' })
    .filter((path) => /\.tsx?$/.test(path))
    .map((path) => join(src, path));
  for (const file of files) {
    const isTest = /\.test\.tsx?$/.test(file);
    for (const match of readFileSync(file, 'utf8').matchAll(IMPORT)) {
      const target = resolveImport(file, (match[1] ?? match[2]) as string);
      if (!target || !/\.tsx?$/.test(target) || !target.startsWith(src + sep)) continue;
      const say = (rule: string) => faults.push(`${relative('.', file)} imports ${relative('.', target)}: ${rule}`);
      const plugsIn = floorOf(target) === ROOF && (isTest || file.endsWith('features.ts'));
      if (!plugsIn && floorOf(target) > floorOf(file)) say('a higher floor');
      if (!isTest && ownerOf(file) === ownerOf(target) && roomOf(file) >= 0 && roomOf(target) > roomOf(file))
        say('a higher room');
      if (ownerOf(file) !== ownerOf(target) && !FRONT_DOORS.test(slash(target)) && !plugsIn) say('not a front door');
      const loadsScreens = isFeature(file) && match[2];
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

const EXPORTED = /^export (?:async )?(?:function\*?|const|let|class|interface|type|enum) (\w+)/gm;

/** Every folder reads `platform`. So what it exports means the same everywhere. */
function nameFaults(): string[] {
  const places = new Map<string, Set<string>>();
  for (const path of readdirSync(src, { recursive: true, encoding: 'utf8' }).map(slash)) {
    if (!/\.tsx?$/.test(path) || /\.test\.tsx?$/.test(path)) continue;
    for (const [, name = ''] of readFileSync(join(src, path), 'utf8').matchAll(EXPORTED))
      places.set(name, (places.get(name) ?? new Set()).add(`src/${path}`));
  }
  return [...places].flatMap(([name, files]) => {
    const taken = [...files].find((file) => file.startsWith('src/platform/'));
    return [...files]
      .filter((file) => taken && file !== taken)
      .map(
        (file) =>
          `${file} exports ${name}, as ${taken} does: use that one, or give this one a name that tells them apart`,
      );
  });
}

const APP = ['src', 'host', 'cloud', 'nodeKit', 'data', 'scripts'];

/** What only tests use looks alive, and nobody can reach it. */
function reachFaults(): string[] {
  const timesSaid = new Map<string, number>();
  const exported: { name: string; file: string }[] = [];
  const files = APP.flatMap((top) =>
    readdirSync(top, { recursive: true, encoding: 'utf8' }).map((path) => `${top}/${slash(path)}`),
  );
  for (const file of files) {
    if (!/\.(tsx?|m?js)$/.test(file) || /\.test\.|\/testing[./]/.test(file)) continue;
    const text = readFileSync(file, 'utf8');
    for (const { 1: name = '', index } of text.matchAll(EXPORTED)) {
      const above = text.slice(text.lastIndexOf('/**', index), index);
      if (!above.includes('@public') || !/\*\/\s*$/.test(above)) exported.push({ name, file });
    }
    // A comment and a front door only name it.
    const code = text.replace(/\/\*[\s\S]*?\*\/|\/\/ .*|^export (?:type )?\{[^}]*\} from .*/gm, '');
    for (const [word] of code.matchAll(/\w+/g)) timesSaid.set(word, (timesSaid.get(word) ?? 0) + 1);
  }
  return exported
    .filter(({ name }) => timesSaid.get(name) === 1)
    .map(
      ({ name, file }) =>
        `${file} exports ${name}, which only tests use: call it, drop it, or mark it @public when others need it`,
    );
}

const faults = [...layerFaults(), ...styleFaults(), ...nameFaults(), ...reachFaults()];
for (const fault of faults) console.error(fault);
console.log(faults.length ? `${faults.length} faults between the folders` : 'The layers hold');
process.exitCode = faults.length ? 1 : 0;

import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { packageVersions } from './sources';
import { writeWholeFile } from './wholeFile';

/** What the built files were made of, kept beside them. */
export interface Stamp {
  /** Hash of this program, its list of sources and the versions of the source packages. */
  readonly recipe: string;
  readonly missingFiles: readonly string[];
  readonly builtFiles: readonly string[];
}

// The start script looks for the first: it is there only when no source was missing.
const COMPLETE = 'bible/.built.json';
const INCOMPLETE = 'bible/.partly-built.json';
const stampPath = (out: string, missingFiles: readonly string[]) =>
  join(out, missingFiles.length ? INCOMPLETE : COMPLETE);

/** Whether everything is built and nothing that it is made of has changed. Takes a few milliseconds. */
export const isBibleDataUpToDate = (out: string): boolean =>
  !packageVersions().includes(null) && isBuiltWithout([], out);

/** Whether a run that lacks these source files would only build again what is there. */
export function isBuiltWithout(missingFiles: readonly string[], out: string): boolean {
  const path = stampPath(out, missingFiles);
  if (!existsSync(path)) return false;
  const stamp: Stamp = JSON.parse(readFileSync(path, 'utf8'));
  return (
    stamp.recipe === currentRecipe() &&
    stamp.missingFiles.join() === missingFiles.join() &&
    stamp.builtFiles.every((file) => existsSync(join(out, file)))
  );
}

export function writeStamp(out: string, content: Omit<Stamp, 'recipe'>): void {
  for (const old of [COMPLETE, INCOMPLETE]) rmSync(join(out, old), { force: true });
  writeWholeFile(stampPath(out, content.missingFiles), JSON.stringify({ recipe: currentRecipe(), ...content }));
}

/** The app's reader of SWORD modules reads the sources, too. */
const PROGRAM = [import.meta.dirname, join(import.meta.dirname, '../src/modules/engine/sword')];

function currentRecipe(): string {
  const hash = createHash('sha256').update(JSON.stringify(packageVersions()));
  for (const folder of PROGRAM) {
    for (const file of readdirSync(folder).sort()) {
      if (!file.includes('.test.')) hash.update(readFileSync(join(folder, file)));
    }
  }
  return hash.digest('hex');
}

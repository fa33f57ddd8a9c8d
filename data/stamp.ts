import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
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

const stampPath = (out: string) => join(out, 'bible/.built.json');

/** Whether everything is built and nothing that it is made of has changed. Takes a few milliseconds. */
export const isBibleDataUpToDate = (out = 'public'): boolean =>
  !packageVersions().includes(null) && isBuiltWithout([], out);

/** Whether a run that lacks these source files would only build again what is there. */
export function isBuiltWithout(missingFiles: readonly string[], out: string): boolean {
  const stamp = readStamp(out);
  return (
    stamp?.recipe === currentRecipe() &&
    stamp.missingFiles.join() === missingFiles.join() &&
    stamp.builtFiles.every((file) => existsSync(join(out, file)))
  );
}

export function writeStamp(out: string, content: Omit<Stamp, 'recipe'>): void {
  writeWholeFile(stampPath(out), JSON.stringify({ recipe: currentRecipe(), ...content }));
}

function readStamp(out: string): Stamp | null {
  if (!existsSync(stampPath(out))) return null;
  return JSON.parse(readFileSync(stampPath(out), 'utf8'));
}

function currentRecipe(): string {
  const hash = createHash('sha256').update(JSON.stringify(packageVersions()));
  for (const file of readdirSync(import.meta.dirname).sort()) {
    if (!file.includes('.test.')) hash.update(readFileSync(join(import.meta.dirname, file)));
  }
  return hash.digest('hex');
}

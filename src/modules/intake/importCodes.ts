import { toNfc } from '../../platform';
import { getRegistryModule, isCoreBibleCode } from '../../scripture';
import {
  isUserImportResource,
  moduleDbHas,
  moduleDbStorageKey,
  type ResourceRecord,
  sqliteGetResourceByCode,
} from '../../storage';
import { loadUserImportReport } from '../userImportReport';
import { isSameSourceFile, suggestImportCode, titleFromFileName } from './importNaming';

export interface ImportCodeChoice {
  code: string;
  title: string;
  reusedExisting: boolean;
  skipped?: true;
  overwritten?: true;
}

export interface DuplicateImportPrompt {
  incomingCode: string;
  incomingTitle: string;
  existingCode: string;
  existingTitle: string;
  sourceFileName?: string;
}

export type DuplicateImportHandler = (
  question: DuplicateImportPrompt,
) => Promise<'skip' | 'overwrite'> | 'skip' | 'overwrite';

let registeredHandler: DuplicateImportHandler | null = null;

/** The one screen that asks the user; its undo leaves a later screen's handler alone. */
export function setModuleDuplicatePrompt(handler: DuplicateImportHandler): () => void {
  registeredHandler = handler;
  return () => {
    if (registeredHandler === handler) registeredHandler = null;
  };
}
export const getModuleDuplicatePrompt = () => registeredHandler;

/** Who has a code: nobody, the app, or the user, whose module may have lost its row. */
export type CodeOwner = { kind: 'free' | 'app' } | { kind: 'user'; row: ResourceRecord | null };

export async function ownerOfCode(givenCode: string): Promise<CodeOwner> {
  const code = moduleDbStorageKey(givenCode);
  if (code === 'module' || isCoreBibleCode(code)) return { kind: 'app' };
  const row = await sqliteGetResourceByCode(code);
  if (row ? !isUserImportResource(row) : getRegistryModule(code)) return { kind: 'app' };
  if (await moduleDbHas(code)) return { kind: 'user', row };
  // The list of imports gives a failed one a row, to show it.
  return row && (await loadUserImportReport(code))?.status !== 'failed' ? { kind: 'user', row } : { kind: 'free' };
}

export const isImportCodeTaken = async (code: string): Promise<boolean> => (await ownerOfCode(code)).kind !== 'free';

/** Leaves room for a suffix within the 64 characters of a code. */
const LONGEST_STEM = 57;
const now = () => Date.now().toString(36);

/** The code itself when it is free, else with the first free number. One whose owner `isOwn` counts as free. */
export async function freeImportCode(wanted: string, isOwn = (_owner: CodeOwner) => false): Promise<string> {
  const code = moduleDbStorageKey(wanted);
  const isFree = async (numbered: string) => {
    const owner = await ownerOfCode(numbered);
    return owner.kind === 'free' || isOwn(owner);
  };
  if (code === 'module') return `import-${now()}`;
  if (await isFree(code)) return code;
  const stem = code.slice(0, LONGEST_STEM);
  for (let number = 2; number <= 999; number++) if (await isFree(`${stem}-${number}`)) return `${stem}-${number}`;
  return `${stem}-${now().slice(-6)}`;
}

export interface ImportCodeOptions {
  onDuplicate?: DuplicateImportHandler;
  /** Asks through the registered handler. */
  promptOnDuplicate?: boolean;
  incomingTitle?: string;
}

/** The code for an import. Only a module of the user's own is ever replaced: on their word, or by the same file. */
export async function allocateImportCode(
  sourceName: string,
  preferredCode = '',
  options: ImportCodeOptions = {},
): Promise<ImportCodeChoice> {
  const title = titleFromFileName(sourceName);
  const code = moduleDbStorageKey(preferredCode.trim() || suggestImportCode(sourceName));
  const owner = await ownerOfCode(code);
  const isSameFile = (other: CodeOwner) =>
    other.kind === 'user' && isSameSourceFile(other.row?.local_path ?? '', sourceName);
  if (owner.kind === 'user') {
    const existingTitle = toNfc(owner.row?.title).trim();
    const ask = options.onDuplicate ?? (options.promptOnDuplicate ? registeredHandler : null);
    if (ask) {
      const incomingTitle = options.incomingTitle?.trim() || title;
      const answer = await ask({
        incomingCode: code,
        incomingTitle,
        existingCode: code,
        existingTitle,
        sourceFileName: sourceName,
      });
      return answer === 'skip'
        ? { code, title, reusedExisting: false, skipped: true }
        : { code, title, reusedExisting: true, overwritten: true };
    }
    if (isSameFile(owner)) return { code, title: existingTitle || title, reusedExisting: true };
  }
  const free = await freeImportCode(code, isSameFile);
  // The same file came in before, and got a number because its code is another module's.
  if (await isImportCodeTaken(free)) return allocateImportCode(sourceName, free, options);
  return { code: free, title, reusedExisting: false };
}

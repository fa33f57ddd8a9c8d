import { type Cancelable, CodedError, isAbortError, isStandaloneMode } from '../../platform';
import { installedBibles, loadPassageForTranslation } from '../../scripture';
import { type PassageReference, parsePassageReference, passageSpansChapters } from '../../scripture/references';
import { type ApiAnswer, apiHttpClient, backendOnly, del, get, onDeviceOr, post } from '../backend/client';
import { requireAi } from '../cloud/ai/aiText';
import { type AiTaskOptions, answersOf } from '../localAnswers';
import { refuseServerCreateMaterialsImport } from '../refuseServerCreateMaterialsImport';

const words = answersOf('originalWords');
const aiTasks = answersOf('aiTasks');

/** A passage in one Bible; `num` also names the chapter where the passage has several. */
export interface BibleSearchResult {
  version: string;
  verses: { num: string; text: string }[];
}

interface BibleSearchOptions extends Cancelable {
  offlineThenAiOnly?: boolean;
  skipWordAnalysis?: boolean;
}

async function passageIn(code: string, passage: PassageReference): Promise<BibleSearchResult['verses']> {
  const loaded = await loadPassageForTranslation(code, passage, { purpose: 'reader' });
  const withChapter = passageSpansChapters(passage);
  return (loaded?.verses ?? []).map(({ chapter, verse, text }) => ({
    num: withChapter ? `${chapter}:${verse}` : String(verse),
    text: text.trim(),
  }));
}

/** The passage in every Bible of this device that has it; none for a text that names no passage. */
async function searchBiblesHere(query: string, signal?: AbortSignal): Promise<BibleSearchResult[]> {
  const passage = parsePassageReference(query);
  const results: BibleSearchResult[] = [];
  if (!passage) return results;
  for (const { code, title } of installedBibles.now()) {
    signal?.throwIfAborted();
    const verses = await passageIn(code, passage);
    if (verses.length) results.push({ version: title, verses });
  }
  return results;
}

async function searchBible(
  query: string,
  { signal, ...flags }: BibleSearchOptions = {},
): Promise<ApiAnswer<{ results: BibleSearchResult[] }>> {
  if (isStandaloneMode()) return { data: { results: await searchBiblesHere(query, signal) } };
  return apiHttpClient(post('/bible/search', { query, ...flags }, { signal }));
}

async function taggedPassageHere(text: string, language: string) {
  const passage = parsePassageReference(text);
  if (!passage) throw new CodedError('INVALID_PASSAGE', `Invalid Bible passage: ${text}`);
  return { data: { verses: await words.getTaggedVersesForPassage(language, passage) } };
}

/** An entry on a term, written by the AI from what the dictionaries of this device know of it. */
async function searchDictionary(term: string, options: AiTaskOptions & { locale?: string } = {}) {
  await requireAi();
  const evidence = await words
    .gatherBundledDictionaryEvidence(term, options.locale ?? 'ko', options.signal)
    .catch((error) => {
      if (isAbortError(error)) throw error;
      return undefined;
    });
  return aiTasks.generateDictionaryEntry(term, { ...options, evidence });
}

const importRefused = async (): Promise<never> => refuseServerCreateMaterialsImport();
const modules = '/bible/user-modules';

/** Bibles, original languages and dictionaries. */
export const bibleOperations = {
  searchBible,
  getTaggedPassage: onDeviceOr(taggedPassageHere, (q, lang) => get('/bible/tagged', { q, lang })),
  getTaggedPassageStatus: backendOnly(() => get('/bible/tagged/status')),
  getStrongsStatus: backendOnly(() => get('/bible/strongs/status')),
  getStrongsEntry: onDeviceOr(
    async (number: string) => ({ data: { entry: await words.lookupStrongsEntry(number) } }),
    (number) => get(`/bible/strongs/${encodeURIComponent(number)}`),
  ),
  searchStrongs: onDeviceOr(
    async (query: string) => ({ data: { entries: await words.searchStrongsEntries(query) } }),
    (q) => get('/bible/strongs', { q }),
  ),
  searchDictionary,
  analyzeBible: (reference: string, { signal, bibleText = '' }: Cancelable & { bibleText?: string } = {}) =>
    aiTasks.analyzeBible(reference, { signal }, bibleText),

  listUserBibleModules: backendOnly(() => get(modules)),
  getUserBibleModule: backendOnly((id: string) => get(`${modules}/${encodeURIComponent(id)}`)),
  deleteUserBibleModule: backendOnly((id: string) => del(`${modules}/${encodeURIComponent(id)}`)),
  lookupUserBiblePassage: backendOnly((id: string, query: string) =>
    post(`${modules}/${encodeURIComponent(id)}/passage`, { query }),
  ),
  lookupBundledBiblePassage: backendOnly((code: string, query: string) =>
    post(`/bible/bundled/${encodeURIComponent(code)}/passage`, { query }),
  ),
  getOfflineBibleCatalog: backendOnly(() => get('/bible/offline-catalog')),
  verifyOfflineBibles: backendOnly(() => get('/bible/offline-verify')),
  repairOfflineBible: backendOnly((code?: string) => post('/bible/offline-verify/repair', code ? { code } : {})),
  importUserBibleModule: importRefused,
  importUserBibleJsonModule: importRefused,
  importUserBibleModuleStream: importRefused,
  importUserBibleDirectoryStream: importRefused,
};

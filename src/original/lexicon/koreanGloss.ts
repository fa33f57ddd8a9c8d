import { sqliteGetStrongsKo } from '../../storage';
import { useLookup } from '../useLookup';
import { extractModuleGloss, stripEntryHtml } from './entryText';
import { loadedKoreanGlosses, loadKoreanGlosses } from './lexiconFiles';
import { lookupLinkedStrongsModule } from './linkedDictionaries';
import { parseStrongNumber, type StrongsEntry } from './strongsNumber';
import { translateDefinitionToKorean, translateGlossToKorean } from './wordByWord';

export interface KoreanStrongsGloss {
  glossKo: string | null;
  definitionKo: string | null;
  /** "db": a dictionary had it. "heuristic": rendered from the English. */
  source: 'db' | 'heuristic' | 'none';
}

type Texts = { glossKo?: string | null; definitionKo?: string | null } | null | undefined;

/** Whatever any source says. */
const FIXED: Readonly<Record<string, Texts>> = {
  G5550: {
    glossKo: '시간, 때, 기간',
    definitionKo:
      '시간의 흐름이나 일정한 기간을 가리킵니다. 성경 문맥에 따라 ‘시간’, ‘때’, ‘기간’으로 옮길 수 있습니다.',
  },
};

/** The user's own dictionary leads. */
const SOURCES: readonly ((strong: string) => Promise<Texts>)[] = [
  async (strong) => {
    const body = (await lookupLinkedStrongsModule(strong, 'korean'))?.body ?? '';
    return { glossKo: extractModuleGloss(body), definitionKo: stripEntryHtml(body) };
  },
  (strong) => sqliteGetStrongsKo(strong).catch((error) => void console.warn('[strongsKoDb] lookup failed:', error)),
  async (strong) => (await loadKoreanGlosses())[strong],
];

/** A text that is half English explains less than the English one. */
const wholeKorean = (text: string): string | null =>
  /[a-z]/i.test(text.replace(/^(?:__\S+|SYN:)|\(AS\)$/gm, '')) ? null : text || null;

/** The definition of the first source that knows the number, with the first gloss that any has. */
export async function koreanGlossFromSources(text: string, englishGloss = ''): Promise<KoreanStrongsGloss> {
  const strong = parseStrongNumber(text);
  let definitionKo: string | null = null;
  for (const read of strong ? SOURCES : []) {
    const found = await read(strong ?? '');
    definitionKo ??= found?.definitionKo?.trim() || null;
    const glossKo = found?.glossKo?.trim();
    if (glossKo) return { glossKo, definitionKo, source: 'db' };
  }
  if (definitionKo) return { glossKo: null, definitionKo, source: 'db' };
  const glossKo = wholeKorean(translateGlossToKorean(englishGloss));
  return { glossKo, definitionKo, source: glossKo ? 'heuristic' : 'none' };
}

export async function resolveKoreanGloss(
  strong: string,
  entry?: StrongsEntry | null,
  englishGloss = '',
): Promise<KoreanStrongsGloss> {
  const number = strong || entry?.strong || '';
  const english = englishGloss || entry?.gloss || '';
  const found = await koreanGlossFromSources(number, english);
  const fixed = FIXED[parseStrongNumber(number) ?? ''];
  const glossKo = fixed?.glossKo ?? found.glossKo ?? wholeKorean(translateGlossToKorean(english));
  const definitionKo =
    fixed?.definitionKo ?? found.definitionKo ?? wholeKorean(translateDefinitionToKorean(entry?.definition ?? ''));
  return {
    glossKo,
    definitionKo,
    source: found.source === 'db' ? 'db' : glossKo || definitionKo ? 'heuristic' : 'none',
  };
}

interface GlossRequest {
  textViewLang: 'ko' | 'en';
  strong?: string;
  entry?: StrongsEntry | null;
  englishGloss?: string;
  englishDefinition?: string;
}

/** The meaning to show. Until all sources have answered it is that of the Korean file, so that nothing flickers. */
export function useKoreanStrongsGloss({ textViewLang, strong = '', entry, ...english }: GlossRequest) {
  const gloss = (english.englishGloss || entry?.gloss || '').trim();
  const definition = (english.englishDefinition || entry?.definition || '').trim();
  const isKoreanView = textViewLang === 'ko';
  const { value, isLoading } = useLookup(isKoreanView ? [strong, gloss, definition].join('\n') : null, () =>
    resolveKoreanGloss(strong, { strong: entry?.strong ?? '', definition }, gloss),
  );
  const number = parseStrongNumber(strong) ?? '';
  const korean = isLoading ? (FIXED[number] ?? loadedKoreanGlosses()?.[number]) : value;
  return {
    displayGloss: korean?.glossKo || (isLoading ? '' : gloss),
    displayDefinition: korean?.definitionKo || (isLoading ? '' : definition),
    isKoreanView,
    koLoading: isLoading,
  };
}

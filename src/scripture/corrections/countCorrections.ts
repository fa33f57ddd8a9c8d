import { correctionTexts } from '../../i18n';
import { type Cancelable, fillTextPlaceholders, pickTexts, yieldToPage } from '../../platform';
import { sqliteDocumentLibraryGetPages } from '../../storage';
import { DEFAULT_KOREAN_BIBLE_ID, getBibleTranslationBundle } from '../bundles/builtInBibles';
import { correctionScopesOf } from '../bundles/coreBibles';
import { correctionSourcePattern } from './applyCorrections';
import { type CorrectionDraft, correctionCompareKey } from './correctionRule';

export function countRuleMatches({ kind, from, to }: CorrectionDraft, text: string): number {
  if (kind === 'replace') {
    const pattern = correctionSourcePattern(from);
    return pattern ? (text.match(new RegExp(pattern, 'g'))?.length ?? 0) : 0;
  }
  const word = kind === 'exclude' && correctionCompareKey(to);
  return word ? text.normalize('NFKC').toLocaleLowerCase().split(word).length - 1 : 0;
}

/** How often a rule would act in all texts of a resource, and in how many of them. */
export interface CorpusCount {
  label: string;
  count: number;
  units: number;
  unit: 'verses' | 'pages';
}

const BATCH = 4000;

async function countTexts(draft: CorrectionDraft, texts: Iterable<string>, { signal }: Cancelable) {
  const total = { count: 0, units: 0 };
  let seen = 0;
  for (const text of texts) {
    const count = countRuleMatches(draft, text);
    total.count += count;
    total.units += Number(count > 0);
    seen += 1;
    if (seen % BATCH) continue;
    await yieldToPage();
    signal?.throwIfAborted();
  }
  return total;
}

async function koreanBibleVerses(): Promise<string[]> {
  const bundle = await getBibleTranslationBundle(DEFAULT_KOREAN_BIBLE_ID);
  const chapters = Object.values(bundle?.books ?? {}).flat();
  return chapters.flatMap(({ verses }) => verses.map(({ text }) => text));
}

/** Counts in the Korean Bible for rules that reach it, else in the document that the rule is for; null without texts. */
export async function countInWholeResource(
  draft: CorrectionDraft,
  options: Cancelable = {},
): Promise<CorpusCount | null> {
  const texts = pickTexts(correctionTexts).preview;
  const scope = (draft.kind === 'replace' && draft.scope?.trim()) || '';
  if (!scope || correctionScopesOf(DEFAULT_KOREAN_BIBLE_ID, '').includes(scope)) {
    const verses = await koreanBibleVerses();
    if (!verses.length) return null;
    return { label: texts.wholeBible, unit: 'verses', ...(await countTexts(draft, verses, options)) };
  }
  const pages = await sqliteDocumentLibraryGetPages(scope.replace(/^pdfdoc:/, ''));
  if (!pages.length) return null;
  const label = draft.scopeLabel
    ? fillTextPlaceholders(texts.wholeDocument, { name: draft.scopeLabel })
    : texts.thisDocument;
  const bodies = pages.map(({ body }) => body);
  return { label, unit: 'pages', ...(await countTexts(draft, bodies, options)) };
}

const AROUND = 14;

/** The first place in a text that a replace rule changes, before and after. */
export function correctionChangeSample(
  text: string,
  from: string,
  to: string,
): { before: string; after: string } | null {
  const pattern = correctionSourcePattern(from);
  const match = pattern ? new RegExp(pattern).exec(text) : null;
  if (!match) return null;
  const start = Math.max(0, match.index - AROUND);
  const end = match.index + match[0].length;
  const oneLine = (part: string) => part.replace(/\s+/g, ' ');
  const lead = (start > 0 ? '…' : '') + oneLine(text.slice(start, match.index));
  const rest = oneLine(text.slice(end, end + AROUND)) + (end + AROUND < text.length ? '…' : '');
  return { before: lead + oneLine(match[0]) + rest, after: lead + to + rest };
}
